import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { useKeyGone, useTokenDead } from 'src/data';
import { t } from 'src/foundation/i18n';
import { ErrorLoading } from './ErrorLoading';
import { KeyFailure } from './KeyFailure';
import type { AppNavigation } from './navigators';

interface Props {
  /** The screen's name, logged when the API key is no longer registered. */
  page: string;
  navigation: AppNavigation;
  /** Whether to check for an expired token when the app returns to the foreground. False on details screens. */
  checksTimeout?: boolean;
  children: ReactNode;
}

/** Replaces a screen when the session has ended: the token has expired, or the device's API key was deleted. */
export function PageFrame({ page, navigation, checksTimeout = true, children }: Props) {
  const isTokenDead = useTokenDead(checksTimeout);
  const isKeyGone = useKeyGone();
  if (isTokenDead)
    return <ErrorLoading message={t('ErrorMessages.sessionTimeoutError')} navigator={navigation} />;
  return isKeyGone ? <FocusedKeyFailure page={page} navigation={navigation} /> : children;
}

/** Screens in other tabs stay mounted; only the focused one opens the dialog. */
function FocusedKeyFailure(props: Pick<Props, 'page' | 'navigation'>) {
  return useIsFocused() ? <KeyFailure {...props} /> : null;
}
