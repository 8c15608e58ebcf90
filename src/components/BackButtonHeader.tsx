import { Image, TouchableOpacity, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { HOMEPAGE, SupportURL } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { EventType, postAnalytics } from 'src/telemetry';
import { BadgeLabel } from './BadgeLabel';
import type { AppNavigation } from './navigators';
import { Text } from './Text';
import { ToastNotifier } from './ToastNotifier';

interface Props {
  title: string;
  navigation?: AppNavigation;
  /** The page to go back to and the first page of its stack. Only both together replace the step back. */
  parent?: string;
  stackParent?: string;
  /** The page shows a resource of the free tier. */
  titleTag?: boolean;
  /** What went wrong on this page, until `toastOptionsCallback` tells that the customer has seen it. */
  toastOptions?: { message: string; color?: string };
  toastOptionsCallback?: () => void;
}

/** The page's title, which leads back. */
export function BackButtonHeader(props: Props) {
  const { title, navigation, parent, stackParent, titleTag, toastOptions, toastOptionsCallback } = props;
  return (
    <View>
      {toastOptions && toastOptionsCallback && (
        <ToastNotifier
          {...toastOptions}
          customStyle={styles.backButtonToastCustom}
          urlText={t('Common.velkorSupport')}
          url={SupportURL}
          onCloseCallback={toastOptionsCallback}
        />
      )}
      <TouchableOpacity
        accessible
        accessibilityRole="button"
        accessibilityLabel={t('AccessibilityLabelsAndHints.goBackFrom') + title}
        activeOpacity={0.7}
        testID={t('ErrorMessages.goBack') + title}
        onPress={() => navigation && pressHandler(navigation, parent, stackParent)}
        style={styles.backButtonHeader}
      >
        <View style={styles.backButtonHeaderContentAlignment}>
          <Image source={ImageCatalog.backButton} />
          <Text style={styles.backNavigationText}>{title}</Text>
          {titleTag && <BadgeLabel badgeText={t('ResourcesList.bellwyn')} />}
        </View>
      </TouchableOpacity>
    </View>
  );
}

export function pressHandler(navigation: AppNavigation, parent?: string, stackParent?: string): void {
  if (parent === HOMEPAGE || stackParent === HOMEPAGE) postAnalytics(HOMEPAGE, EventType.PAGE_VIEW_EVENT);
  if (parent && stackParent) {
    // First to the beginning of the own stack, which would otherwise open on this page the next time.
    navigation.navigate(stackParent, undefined, { pop: true });
    navigation.navigate(parent, undefined, { pop: true });
  } else {
    navigation.goBack();
  }
}
