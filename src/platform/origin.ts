import { type TurboModule, TurboModuleRegistry } from 'react-native';

interface SourceCode extends TurboModule {
  getConstants(): { scriptURL: string };
}

/** The server that the app's code came from: Metro in development, none when the code is built into the app. */
export function appOrigin(): string | undefined {
  const { scriptURL } = TurboModuleRegistry.getEnforcing<SourceCode>('SourceCode').getConstants();
  return scriptURL.match(/^https?:\/\/[^/]+/)?.[0];
}
