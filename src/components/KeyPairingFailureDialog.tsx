import { SIGNIN } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { useSection } from 'src/foundation/store';
import { InfoModal } from './InfoModal';
import type { AppNavigation } from './navigators';

/** Tells the user that the device's API key was rejected, then goes to the password sign-in. */
export function KeyPairingFailureDialog({ navigation }: { navigation: AppNavigation }) {
  const session = useSection('APIKeySession');
  return (
    <InfoModal
      headerText={t('Auth.keyPairingFailureHeader')}
      messageText={session?.errorMessage ?? t('Auth.keyPairingFailureMessage')}
      firstButtonText={t('Common.ok')}
      viewModalAction={() => navigation.reset({ index: 0, routes: [{ name: SIGNIN }] })}
    />
  );
}
