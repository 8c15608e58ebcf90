import type { Device } from './device';

export const device = {
  model: async () => 'Browser',
  isCompromised: async () => false,
  isPinOrFingerprintSet: async () => false,
} satisfies Device;
