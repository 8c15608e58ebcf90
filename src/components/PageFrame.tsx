import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { useKeyGone, useTokenDead } from 'src/data';
import { t } from 'src/foundation/i18n';
import { ErrorLoading } from './ErrorLoading';
import { KeyFailure } from './KeyFailure';
import type { AppNavigation } from './navigators';

interface Props {
  /** The page's name in the log line about a lost key. */
  page: string;
  navigation: AppNavigation;
  /** False on details pages, which don't look at the browser sign-on when the app returns to the foreground. */
  checksTimeout?: boolean;
  children: ReactNode;
}

/** Replaces a page once its session is over: the browser sign-on has expired, or the device's key is gone. */
export function PageFrame({ page, navigation, checksTimeout = true, children }: Props) {
  const isTokenDead = useTokenDead(checksTimeout);
  const isKeyGone = useKeyGone();
  if (isTokenDead)
    return <ErrorLoading message={t('ErrorMessages.sessionTimeoutError')} navigator={navigation} />;
  return isKeyGone ? <FocusedKeyFailure page={page} navigation={navigation} /> : children;
}

/** Pages in other tabs stay mounted; only the one in front opens the dialog. */
function FocusedKeyFailure(props: Pick<Props, 'page' | 'navigation'>) {
  return useIsFocused() ? <KeyFailure {...props} /> : null;
}
