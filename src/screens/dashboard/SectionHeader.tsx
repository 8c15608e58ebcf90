import { Pressable, StyleSheet, View } from 'react-native';
import { linkProps } from 'src/components/Link';
import { Text } from 'src/components/Text';
import { Colors, PAGE_MARGIN, styles } from 'src/foundation/theme';

interface Props {
  title: string;
  /** Shown in brackets after the title. */
  count?: number;
  link?: string;
  onLink?: () => void;
}

/** A section heading on the home screen. A long title is truncated; the count and the link are not. */
export function SectionHeader({ title, count, link, onLink }: Props) {
  const countText = count === undefined ? '' : `\u00A0(${count})`;
  return (
    <View style={styles.homeHeaderSection}>
      <View accessible accessibilityRole="header" accessibilityLabel={title + countText} style={local.title}>
        <Text numberOfLines={1} style={[styles.alarmSectionHeaderText, { flexShrink: 1 }]}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[styles.alarmSectionHeaderText, { flexShrink: 0 }]}>
          {countText}
        </Text>
      </View>
      {link && onLink && (
        <Pressable
          {...linkProps(onLink)}
          accessibilityLabel={link}
          style={[styles.rightHeaderSection, local.link]}
        >
          <Text style={[styles.alarmSectionHeaderText, { color: Colors.blue }]}>{link}</Text>
        </Pressable>
      )}
    </View>
  );
}

const local = StyleSheet.create({
  title: { flex: 1, flexDirection: 'row', marginRight: PAGE_MARGIN },
  link: { paddingHorizontal: PAGE_MARGIN, marginLeft: -PAGE_MARGIN },
});
