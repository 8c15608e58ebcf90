import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { InfoModal } from 'src/components/InfoModal';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { Spacing, styles, Typography } from 'src/foundation/theme';

export function GraphInfoHeader() {
  const [modalVisible, setModalVisible] = useState(false);
  return (
    <View style={[styles.graphInfoContainer, local.row]}>
      <Text accessibilityRole="header" adjustsFontSizeToFit numberOfLines={1} style={Typography.sectionTitle}>
        {t('ResourceDetails.last1Hour')}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('AccessibilityLabelsAndHints.graphInfo')}
        accessibilityHint={t('AccessibilityLabelsAndHints.graphInfoHint')}
        testID="graphInfo"
        onPress={() => setModalVisible(true)}
        style={styles.infoButton}
      >
        <Image source={ImageCatalog.infoAbout} />
      </Pressable>
      {modalVisible && (
        <InfoModal
          headerText={t('InfoText.quickTip')}
          messageText={t('InfoText.graphInfoTip')}
          firstButtonText={t('EulaScreen.warningClose')}
          viewModalAction={() => setModalVisible(false)}
        />
      )}
    </View>
  );
}

const local = StyleSheet.create({
  // The button's touch area reaches into the page's margin, so that its icon lines up with the cards.
  row: { paddingRight: Spacing.m },
});
