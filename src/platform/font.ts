/** On phones each weight is a separate font, bundled with the app under this name. */
export function fontStyle(name: string, _weight: '300' | '400' | '600' | '700') {
  return { fontFamily: name };
}
