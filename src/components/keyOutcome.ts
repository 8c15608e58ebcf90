import type { ComponentProps } from 'react';
import { authConstants } from 'src/auth';
import { AuthDocUrl } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors } from 'src/foundation/theme';
import { LONG_TOAST_TIMEOUT_MS, type ToastNotifier } from './ToastNotifier';

/** The result of creating a key for automatic sign-in. */
export type KeyOutcome = 'enabled' | 'keyLimit' | 'notEnabled';

export const keyOutcomeOf = (error: unknown): KeyOutcome =>
  (error as Error).message === authConstants.limitError ? 'keyLimit' : 'notEnabled';

const failed = { color: Colors.informationalBlue, timeout: LONG_TOAST_TIMEOUT_MS };

export const keyOutcomeToasts: Record<KeyOutcome, ComponentProps<typeof ToastNotifier>> = {
  enabled: { message: t('Auth.keyGenerationSuccessMessage') },
  keyLimit: {
    ...failed,
    message: t('Auth.keyGenerationFailMessage'),
    url: AuthDocUrl,
    urlText: t('Auth.howDoIDelete'),
  },
  notEnabled: { ...failed, message: t('Auth.keyPairingFailureNoDelete') },
};
