import { Image, Linking, Pressable, StyleSheet } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { SwipeableRow } from 'src/components/SwipeableRow';
import { Text } from 'src/components/Text';
import { Colors, styles } from 'src/foundation/theme';
import type { Announcement } from 'src/foundation/types';

export const Severity = { Error: 'ERROR', Warning: 'WARNING', Info: 'INFO' } as const;

/** Icon, background and text colour. */
export function getAnnouncementContent(type?: string) {
  switch (type) {
    case Severity.Warning:
      return [ImageCatalog.announcementWarning, Colors.paleYellow, Colors.textYellow] as const;
    case Severity.Error:
      return [ImageCatalog.announcementError, Colors.paleRed, Colors.textRed] as const;
    default:
      return [ImageCatalog.announcementInfo, Colors.paleBlue, Colors.textBlue] as const;
  }
}

const height = 65;

interface Props {
  row: Announcement;
  index: number;
  refreshAnnouncements: (id: Announcement['id']) => void;
}

/** One announcement. A press opens what it speaks of; swiped aside, it can be dismissed. */
export function SwipeableAnnouncements({ row, index, refreshAnnouncements }: Props) {
  const [icon, backgroundColor, color] = getAnnouncementContent(row.type);
  return (
    <SwipeableRow
      item={row}
      index={index}
      height={height}
      removeFunction={refreshAnnouncements}
      dismissIcon={ImageCatalog.announcementDismiss}
      dismissColor={color}
    >
      <Pressable
        accessibilityRole={row.link ? 'link' : undefined}
        accessibilityLabel={row.message}
        testID={row.message}
        onPress={() => row.link && Linking.openURL(row.link)}
        style={[styles.rectButton, look.row, { backgroundColor }]}
      >
        <Image source={icon} style={styles.announcementIcon} />
        <Text numberOfLines={3} style={[styles.messageText, { color }]}>
          {row.message}
        </Text>
      </Pressable>
    </SwipeableRow>
  );
}

const look = StyleSheet.create({ row: { height } });
