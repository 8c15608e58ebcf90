/*
 * Shows the licence agreement as a scrolling page and, until it is accepted, a bar with two
 * buttons below it. Agreeing is passed on to the parent, which owns the acceptance. Disagreeing
 * changes nothing outside this component: it opens a dialog that explains why the agreement is
 * needed and leads back to the page. The bar and the dialog both depend on `eulaAccepted`, so they
 * go once the parent sets it.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Button } from 'src/components/Button';
import { DialogFrame } from 'src/components/DialogFrame';
import { useInsets } from 'src/components/insets';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { Spacing, styles } from 'src/foundation/theme';
import { tabStop } from 'src/platform/keyboard';
import type { Agreement } from './agreement';

interface Props {
  eulaAccepted: boolean;
  /**
   * The headings serve as React keys, so they must be unique within one agreement.
   */
  eulaText: Agreement;
  /**
   * Nothing here waits for the result or reacts to it; the bar stays until `eulaAccepted` changes
   * or the page is left.
   */
  acceptEula: () => void;
  /** There is no header above the page, so it needs the top safe-area inset. */
  fillsScreen: boolean;
}

export function EulaPageView({ eulaAccepted, eulaText, acceptEula, fillsScreen }: Props) {
  // The bottom inset goes to whatever is lowest on the page. After acceptance that is the scrolled
  // text; before it, the button bar, which gets at least 20: an inset of 34 gives 34, an inset of
  // 0 gives 20.
  const { top, bottom } = useInsets();
  // This flag alone does not show the dialog. Acceptance hides it even while the flag is still
  // true.
  const [warningVisible, setWarningVisible] = useState(false);
  const showWarning = () => setWarningVisible(true);
  const closeDialog = () => setWarningVisible(false);

  return (
    <View style={[styles.eulaContainerVisible, fillsScreen && { paddingTop: top }]}>
      <ScrollView
        {...tabStop}
        style={styles.eulamainscroll}
        contentContainerStyle={[styles.eulaView, eulaAccepted && { paddingBottom: bottom }]}
      >
        <Text accessibilityRole="header" style={styles.eulaenduserHeader}>
          {t('EulaScreen.eulaLegalTerms')}
        </Text>
        {eulaText.sections.map(({ heading, text }) => (
          <View key={heading} style={styles.eulaSectionView}>
            <Text accessibilityRole="header" style={styles.eulalabel}>
              {heading}
            </Text>
            <Text style={styles.eulasectionText}>{text}</Text>
          </View>
        ))}
      </ScrollView>

      {!eulaAccepted && (
        <View style={[styles.eulabuttonContainer, { paddingBottom: Math.max(bottom, 20) }]}>
          <Button
            variant="outlined"
            title={t('EulaScreen.disagreeButtonText')}
            onPress={showWarning}
            style={{ flex: 1, minHeight: 48 }}
          />
          <Button
            title={t('EulaScreen.agreeButtonText')}
            onPress={acceptEula}
            style={styles.eulaActionButton}
            textStyle={styles.eulabuttonText}
          />
        </View>
      )}

      <DialogFrame
        narrow
        title={t('EulaScreen.warningHeading').trim()}
        visible={warningVisible && !eulaAccepted}
        onBack={closeDialog}
      >
        <Text accessibilityRole="header" style={styles.eulaModalWarningHeader}>
          {t('EulaScreen.warningHeading').trim()}
        </Text>
        <View style={[styles.eulaModalContent, { gap: Spacing.s, marginTop: Spacing.s }]}>
          <Text style={styles.eulaModalContentText}>{t('EulaScreen.agreementRequiredText')}</Text>
          <Text style={styles.eulaModalContentText}>{t('EulaScreen.revieworCloseText')}</Text>
        </View>
        <Button inDialog title={t('EulaScreen.warningClose')} onPress={closeDialog} />
      </DialogFrame>
    </View>
  );
}
