import { useEffect, useState } from 'react';
import { InfoModal } from 'src/components/InfoModal';
import { LoadingSpinnerModal } from 'src/components/LoadingSpinnerModal';
import type { AppNavigation } from 'src/components/navigators';
import { leaveSession, usesDeviceKey } from 'src/components/signOut';
import { AUTH_PERSISTENCE_ENABLED } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { getData } from 'src/foundation/storage';

interface Props {
  viewModal: (visible: boolean) => void;
  navigation: AppNavigation;
}

/** Leaving the home page means leaving the session. */
export function SignOutConfirmModal({ viewModal, navigation }: Props) {
  const [saved, setSaved] = useState<{ hasDeviceKey: boolean; authEnabled: boolean }>();
  const [isOffline, setOffline] = useState(false);
  useEffect(() => {
    let isHere = true;
    Promise.all([usesDeviceKey().catch(() => false), getData(AUTH_PERSISTENCE_ENABLED)]).then(
      ([hasDeviceKey, enabled]) => isHere && setSaved({ hasDeviceKey, authEnabled: enabled === 'true' }),
    );
    return () => {
      isHere = false;
    };
  }, []);

  if (!saved) return <LoadingSpinnerModal />;
  if (isOffline)
    return (
      <InfoModal
        key="offline"
        headerText={t('ErrorMessages.networkConnectionError')}
        messageText={t('InfoText.networkConnectivityMsg')}
        firstButtonText={t('Common.ok')}
        viewModalAction={() => viewModal(false)}
      />
    );
  const losesCredentials = saved.hasDeviceKey && saved.authEnabled;
  return (
    <InfoModal
      key="question"
      label={t('AccessibilityLabelsAndHints.signoutConfirmationPopup')}
      headerText={t(losesCredentials ? 'Auth.signoutHeader' : 'InfoText.signout')}
      messageText={t(losesCredentials ? 'Auth.signoutText' : 'InfoText.signoutInfo')}
      firstButtonText={t('Common.yes')}
      secondButtonText={t('Common.cancel')}
      viewModalAction={async (confirmed) => {
        if (!confirmed) viewModal(false);
        else if (!(await leaveSession(navigation, saved.hasDeviceKey))) setOffline(true);
      }}
    />
  );
}
