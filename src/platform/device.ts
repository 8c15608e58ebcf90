import { isRootedExperimentalAsync, modelName } from 'expo-device';
import { isPasscodeAuthAvailable } from 'react-native-keychain';

export type Device = {
  model(): Promise<string | undefined>;
  /** Whether the device is rooted or jailbroken. */
  isCompromised(): Promise<boolean>;
  isPinOrFingerprintSet(): Promise<boolean>;
};

export const device = {
  model: async () => modelName ?? undefined,
  isCompromised: isRootedExperimentalAsync,
  isPinOrFingerprintSet: isPasscodeAuthAvailable,
} satisfies Device;
