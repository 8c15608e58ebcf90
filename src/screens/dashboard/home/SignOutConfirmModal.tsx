import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { getDeviceKeyState } from 'src/auth';
import { createExclusiveRunner } from 'src/components/exclusiveRunner';
import { InfoModal } from 'src/components/InfoModal';
import { LoadingSpinnerModal } from 'src/components/LoadingSpinnerModal';
import type { AppNavigation } from 'src/components/navigators';
import { leaveSession } from 'src/components/signOut';
import { useConnectivityCheck } from 'src/components/useConnectivityCheck';
import { t } from 'src/foundation/i18n';

interface Props {
  viewModal: (visible: boolean) => void;
  navigation: AppNavigation;
}

/** Shown when Android's back button is pressed on the home screen. */
export function SignOutConfirmModal({ viewModal, navigation }: Props) {
  const { data: ownKey } = useQuery({ queryKey: ['ownKey'], queryFn: () => getDeviceKeyState() });
  const [isOffline, setOffline] = useState(false);
  const { isOnline, spinner } = useConnectivityCheck();
  const [runExclusive] = useState(createExclusiveRunner);

  if (!ownKey) return <LoadingSpinnerModal />;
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
  const losesCredentials = ownKey === 'saved';
  return (
    <>
      <InfoModal
        key="question"
        label={t('AccessibilityLabelsAndHints.signoutConfirmationPopup')}
        headerText={t(losesCredentials ? 'Auth.signoutHeader' : 'InfoText.signout')}
        messageText={t(losesCredentials ? 'Auth.signoutText' : 'InfoText.signoutInfo')}
        firstButtonText={t('Common.yes')}
        secondButtonText={t('Common.cancel')}
        viewModalAction={(confirmed) =>
          runExclusive(async () => {
            if (!confirmed) viewModal(false);
            else if (await isOnline()) await leaveSession(navigation);
            else setOffline(true);
          })
        }
      />
      {spinner}
    </>
  );
}
