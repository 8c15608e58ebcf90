import { useEffect } from 'react';
import { BackHandler, FlatList, Pressable, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { getIDPTokenPart } from 'src/auth';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { Card } from 'src/components/Card';
import { HeaderLogo } from 'src/components/HeaderLogo';
import { InfoModal, textAround } from 'src/components/InfoModal';
import { InfoText } from 'src/components/InfoText';
import { useInsets } from 'src/components/insets';
import { KeyFailure } from 'src/components/KeyFailure';
import { LoadingSpinnerModal } from 'src/components/LoadingSpinnerModal';
import { type AppNavigation, useNavigators } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { Text } from 'src/components/Text';
import { ToastNotifier } from 'src/components/ToastNotifier';
import { ACCOUNTS, LAUNCHPAGE, MAX_ACCOUNT_LIMIT } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors, PAGE_MARGIN, PRESSED_OPACITY, Spacing, styles } from 'src/foundation/theme';
import type { AccountRecord } from 'src/foundation/types';
import { EventType, postAnalytics } from 'src/telemetry';
import { AccountListItem } from './AccountListItem';
import type { AccountListEntry } from './accountList';
import type { Overlay } from './flows';

/** The dialog that is open. */
export type AccountsDialog =
  { kind: 'offline' | 'limit' | 'adding' | 'refusedKey' } | { kind: 'switching'; account: AccountRecord };

interface Props {
  navigation: AppNavigation;
  accountPropsData: {
    loading: boolean;
    data: AccountListEntry[];
    /** False when the page is shown before sign-in. */
    insideApp: boolean;
    redirectToLaunch: boolean;
    dialog?: AccountsDialog;
    overlay?: Overlay;
    toastMessage: string;
  };
  accountPropsCallBacks: {
    onAddAccount: () => void;
    onAddAccountCallBack: (confirmed: boolean) => void;
    onSwitchAccount: (userKyrid: string) => void;
    onSwitchAccountCallBack: (account: AccountRecord, confirmed: boolean) => void;
    onRemoveAccountCallBack: (userKyrid: string) => void;
    onToastCallBack: () => void;
    closeDialog: () => void;
  };
}

export function AccountsPageView({ navigation, accountPropsData, accountPropsCallBacks }: Props) {
  const { LaunchNavigator } = useNavigators();
  const { loading, data, insideApp, redirectToLaunch, overlay, toastMessage } = accountPropsData;
  const { onAddAccount, onSwitchAccount, onRemoveAccountCallBack, onToastCallBack } = accountPropsCallBacks;
  const { bottom } = useInsets();
  useHardwareBack(navigation, insideApp);

  // Every render counts as a page view.
  useEffect(() => {
    postAnalytics(insideApp ? ACCOUNTS : LAUNCHPAGE, EventType.PAGE_VIEW_EVENT);
  });

  if (loading)
    return (
      <View style={[styles.container, styles.justifyAlignCenter]}>
        <PlaceholderLoader text={t('AccountsPage.loadingAccounts')} />
      </View>
    );
  if (redirectToLaunch) return <LaunchNavigator />;
  return (
    <View style={styles.container}>
      {!insideApp && <LogoHeader />}
      <View style={styles.accountsTopButtonView}>
        <View style={{ flex: 1 }}>
          {insideApp ? (
            <BackButtonHeader title={t('AccountsPage.accounts')} navigation={navigation} />
          ) : (
            <View style={[styles.backButtonHeader, { paddingHorizontal: PAGE_MARGIN }]}>
              <Text accessibilityRole="header" style={styles.backNavigationText}>
                {t('AccountsPage.accounts')}
              </Text>
            </View>
          )}
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('AccountsPage.addAccounts')}
          testID={t('AccountsPage.addAccounts')}
          onPress={onAddAccount}
          style={({ pressed }) => [styles.accountsOptionButton, pressed && { opacity: PRESSED_OPACITY }]}
        >
          <Text style={[styles.boldText14, { color: Colors.blue }]}>{t('AccountsPage.addAccounts')}</Text>
        </Pressable>
      </View>
      {toastMessage !== '' && (
        <ToastNotifier
          key={toastMessage}
          message={toastMessage}
          customStyle={styles.backButtonToastCustom}
          onCloseCallback={onToastCallBack}
        />
      )}

      <FlatList
        data={data}
        keyExtractor={({ userKyrid }) => userKyrid}
        contentContainerStyle={{ paddingBottom: Spacing.xl + bottom }}
        ListHeaderComponent={
          <InfoText
            message={t('InfoText.accounts', { limits: MAX_ACCOUNT_LIMIT })}
            style={{ paddingHorizontal: PAGE_MARGIN, paddingBottom: Spacing.l }}
          />
        }
        ListEmptyComponent={
          <Card style={styles.noAlarmsContent}>
            <Text style={styles.regularText14}>{t('AccountsPage.emptyAccounts')}</Text>
          </Card>
        }
        renderItem={({ item, index }) => (
          <AccountListItem
            account={item}
            index={index}
            insideApp={insideApp}
            navigation={navigation}
            setSwitchAccount={onSwitchAccount}
            removeAccount={onRemoveAccountCallBack}
          />
        )}
      />

      {overlay === 'signingIn' && (
        <LoadingSpinnerModal showMessage textMessage={t('Auth.keyPairAutoLoginHeader')} />
      )}
      {overlay === 'deletingKey' && <LoadingSpinnerModal />}
      <Dialogs navigation={navigation} {...accountPropsData} {...accountPropsCallBacks} />
    </View>
  );
}

type DialogProps = Props['accountPropsData'] & Props['accountPropsCallBacks'] & Pick<Props, 'navigation'>;

function Dialogs({ dialog, navigation, ...callbacks }: DialogProps) {
  switch (dialog?.kind) {
    case 'offline':
      return (
        <InfoModal
          key="offline"
          headerText={t('ErrorMessages.networkConnectionError')}
          messageText={t('InfoText.networkConnectivityMsg')}
          firstButtonText={t('Common.ok')}
          viewModalAction={callbacks.closeDialog}
        />
      );
    case 'limit':
      return (
        <InfoModal
          key="limit"
          headerText={t('AccountsPage.accountLimitHeader')}
          messageText={t('AccountsPage.accountLimitMessage', { limits: MAX_ACCOUNT_LIMIT })}
          firstButtonText={t('Common.ok')}
          viewModalAction={callbacks.closeDialog}
        />
      );
    case 'adding':
      return (
        <InfoModal
          key="adding"
          headerText={t('AccountsPage.addAccounts')}
          messageText={t('AccountsPage.addAccountMessage')}
          firstButtonText={t('AccountsPage.addAccounts')}
          secondButtonText={t('Common.cancel')}
          viewModalAction={callbacks.onAddAccountCallBack}
        />
      );
    case 'switching': {
      const { account } = dialog;
      return (
        <InfoModal
          key="switching"
          headerText={t('AccountsPage.switchAccount')}
          messageText={textAround('AccountsPage.switchConfirmationText', 'accountName')}
          boldText={getIDPTokenPart(account.token.name)[0] ?? ''}
          firstButtonText={t('Common.yes')}
          secondButtonText={t('Common.cancel')}
          viewModalAction={(confirmed) => callbacks.onSwitchAccountCallBack(account, confirmed)}
        />
      );
    }
    case 'refusedKey':
      return <KeyFailure page={ACCOUNTS} navigation={navigation} />;
    default:
      return null;
  }
}

function LogoHeader() {
  const { top } = useInsets();
  return (
    <HeaderLogo
      source={ImageCatalog.headerLogoWhite}
      style={[styles.outerHeader, { minHeight: top + 70, maxHeight: undefined, flex: 0, paddingTop: top }]}
    />
  );
}

/** Inside a session the back button goes back. On the launch stack's only route it does nothing. */
function useHardwareBack(navigation: AppNavigation, insideApp: boolean) {
  useEffect(() => {
    const back = BackHandler.addEventListener('hardwareBackPress', () => {
      if (!navigation.isFocused()) return false;
      if (insideApp) navigation.goBack();
      return insideApp || navigation.getState()?.routes.length === 1;
    });
    return () => back.remove();
  }, [navigation, insideApp]);
}
