import type { ReactNode } from 'react';
import { Pressable, Switch, View } from 'react-native';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { openLink } from 'src/foundation/links';
import { Colors, styles } from 'src/foundation/theme';

interface Props {
  sectionHeading?: string;
  heading: string;
  description?: string;
  externalLinks?: readonly { title: string; uri: string }[];
  hasToggle?: boolean;
  /** The value that the switch shows. */
  defaultToggleValue?: boolean;
  disabled?: boolean;
  onToggle?: (value: boolean) => void;
  /** At the end of the card. */
  children?: ReactNode;
}

export function SettingItem(props: Props) {
  const { sectionHeading, heading, description, externalLinks = [], hasToggle } = props;
  return (
    <View style={styles.settingItemContainer}>
      {sectionHeading && <Text style={styles.settingItemSectionHeading}>{sectionHeading}</Text>}
      <View style={styles.settingItemRow}>
        <Text style={styles.settingItemHeading}>{heading}</Text>
        {hasToggle && (
          <Switch
            accessibilityLabel={t('AccessibilityLabelsAndHints.autoSignInSwitch')}
            value={props.defaultToggleValue ?? false}
            disabled={props.disabled}
            onValueChange={props.onToggle}
            trackColor={{ false: Colors.lightgray, true: Colors.lightGreen }}
            thumbColor={Colors.white}
            {...browserColor}
          />
        )}
      </View>
      {description && <Text style={styles.settingItemDescription}>{description}</Text>}
      {externalLinks.map(({ title, uri }) => (
        <Pressable
          key={uri}
          accessibilityRole="link"
          onPress={() => openLink(uri)}
          style={{ justifyContent: 'center', minHeight: 44 }}
        >
          <Text style={styles.externalLink}>{title}</Text>
        </Pressable>
      ))}
      {props.children}
    </View>
  );
}

/** The browser's switch knows the knob's colour under another name while it is on. */
const browserColor = { activeThumbColor: Colors.white };
