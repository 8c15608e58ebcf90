import { Image, ScrollView, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { InlineLink, Link } from 'src/components/Link';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { Touchable } from 'src/components/Touchable';
import { CopyrightURL, EULAPAGE, PrivacyURL } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { packageManifest } from 'src/foundation/settings';
import { styles } from 'src/foundation/theme';

export function AboutPageScreen({ navigation }: { navigation: AppNavigation }) {
  return (
    <ScrollView style={styles.aboutContainer}>
      <BackButtonHeader title={t('AboutScreen.about')} navigation={navigation} />
      <View style={styles.aboutTextSection}>
        <Text adjustsFontSizeToFit style={styles.aboutSubHeaderText}>
          {t('AboutScreen.velkorCloudInfrastructure')}
        </Text>
        <Text style={styles.aboutText}>{packageManifest.version}</Text>
        <Text style={styles.aboutText}>
          <InlineLink url={CopyrightURL} style={styles.aboutPrivacyLink}>
            {t('AboutScreen.ownershipNotice', { year: getYear() })}
          </InlineLink>
          {t('AboutScreen.allRights')}
        </Text>
      </View>
      <View style={styles.aboutHairline} />
      <View style={styles.aboutNavigationView}>
        <Text adjustsFontSizeToFit style={styles.aboutNavigationText}>
          {t('AboutScreen.privacyPolicy')}
        </Text>
        <Link url={PrivacyURL} testID="PrivacyPolicy" style={styles.aboutPrivacyLink}>
          {t('AboutScreen.velkorPrivacyPolicy')}
        </Link>
      </View>
      <View style={styles.aboutHairline} />
      <Touchable
        accessible
        accessibilityRole="button"
        onPress={() => navigation.navigate(EULAPAGE)}
        style={styles.aboutNavigationView}
      >
        <Text adjustsFontSizeToFit style={styles.aboutNavigationText}>
          {t('AboutScreen.legalTerms')}
        </Text>
        <Image source={ImageCatalog.arrowright} style={styles.aboutButtonImage} />
      </Touchable>
      <View style={styles.aboutHairline} />
    </ScrollView>
  );
}

export const getYear = () => new Date().getFullYear();
