import { memo } from 'react';
import { Image } from 'react-native';
import { BadgeLabel } from 'src/components/BadgeLabel';
import type { RowPosition } from 'src/components/Card';
import { ListRow } from 'src/components/ListRow';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import type { ResourceListItem } from 'src/foundation/types';
import { resourceStatusIcon, StatusType } from '../status';
import { shownTitle } from './rows';

interface Props extends RowPosition {
  row: ResourceListItem;
  onPress: (row: ResourceListItem) => void;
}

/** Memoised by hand: the list calls `renderItem` for every mounted row whenever a page is added. */
export const ResourceRow = memo(function ResourceRow({ row, first, last, onPress }: Props) {
  const title = shownTitle(row);
  const [icon, statusType] = resourceStatusIcon(row.status);
  return (
    <ListRow
      // Android goes on reading a value that has gone, so this becomes a new view.
      key={String(row.bellwynTag)}
      title={title}
      testID="Resource"
      accessibilityLabel={t('AccessibilityLabelsAndHints.resourceTitle', { resourceName: title })}
      accessibilityValue={row.bellwynTag ? { text: t('ResourcesList.bellwyn') } : undefined}
      accessibilityHint={row.status}
      position={{ first, last }}
      onPress={() => onPress(row)}
      trailing={
        <>
          {row.bellwynTag && <BadgeLabel badgeText={t('ResourcesList.bellwyn')} />}
          {row.bucketName === undefined && (
            <Image
              source={icon}
              testID={`status ${row.status}`}
              style={statusType === StatusType.negative ? styles.statusIconNegative : styles.statusIcon}
            />
          )}
        </>
      }
    />
  );
});
