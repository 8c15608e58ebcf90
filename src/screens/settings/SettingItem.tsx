/*
 * Renders one setting as a card: a heading with an optional switch beside it, and below them a
 * description, links and the caller's own content. It keeps no state: the switch gets its value
 * from the parent and reports a flip through `onToggle`, so the parent decides what is shown next.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Card } from 'src/components/Card';
import { Link } from 'src/components/Link';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { Toggle } from 'src/platform/Toggle';

interface Props {
  sectionHeading?: string;
  heading: string;
  description?: string;
  /**
   * The `uri` is also the React key of the link, so it must be unique within one item.
   */
  externalLinks?: readonly { title: string; uri: string }[];
  /**
   * Without it no switch is rendered, and the value, `disabled` and `onToggle` have no effect.
   */
  hasToggle?: boolean;
  /** The value that the switch shows. */
  defaultToggleValue?: boolean;
  disabled?: boolean;
  onToggle?: (value: boolean) => void;
  /** Rendered at the bottom of the card. */
  children?: ReactNode;
}

export function SettingItem(props: Props) {
  const { sectionHeading, heading, description, externalLinks = [], hasToggle } = props;
  return (
    <Card style={styles.settingItemContainer}>
      {sectionHeading && <Text style={styles.settingItemSectionHeading}>{sectionHeading}</Text>}
      <View style={styles.settingItemRow}>
        <Text style={styles.settingItemHeading}>{heading}</Text>
        {hasToggle && (
          <Toggle
            accessibilityLabel={t('AccessibilityLabelsAndHints.autoSignInSwitch')}
            value={props.defaultToggleValue ?? false}
            disabled={props.disabled}
            onValueChange={props.onToggle}
            trackColor={{ false: Colors.lightgray, true: Colors.green }}
            thumbColor={Colors.white}
          />
        )}
      </View>
      {description && <Text style={styles.settingItemDescription}>{description}</Text>}
      {externalLinks.map(({ title, uri }) => (
        <Link key={uri} url={uri} style={styles.externalLink}>
          {title}
        </Link>
      ))}
      {props.children}
    </Card>
  );
}
