/** How a text names its face. On phones the faces are built into the app under these names. */
export function fontStyle(name: string, _weight: '300' | '400' | '600' | '700') {
  return { fontFamily: name };
}
