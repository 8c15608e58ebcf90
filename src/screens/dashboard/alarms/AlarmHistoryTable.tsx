import { View } from 'react-native';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import type { AlarmHistoryRow } from './alarmHistory';

interface Props {
  title: string;
  tableHead: readonly [string, string];
  tableData: AlarmHistoryRow[];
  /** How wide the columns are, each compared with the other. */
  flexColumnWidth: readonly [number, number];
}

export function AlarmHistoryTable({ title, tableHead, tableData, flexColumnWidth }: Props) {
  return (
    <View>
      <Text accessibilityRole="header" style={styles.sectionListHeader}>
        {title}
      </Text>
      {tableData.length === 0 ? (
        <View style={[styles.cardContainer, styles.noAlarmsContent]}>
          <Text style={styles.cardItemText}>{t('ErrorMessages.alarmHistoryEmpty')}</Text>
        </View>
      ) : (
        <View style={styles.tableContainer}>
          {[tableHead, ...tableData].map((cells, row) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two rows may be alike, and rows never move.
            <View key={row} style={[styles.rowFlexDirection, row > 1 && styles.resourceSection]}>
              {cells.map((cell, column) => (
                <Text
                  key={tableHead[column]}
                  style={[row ? styles.tableText : styles.tableHeader, { flex: flexColumnWidth[column] }]}
                >
                  {cell}
                </Text>
              ))}
            </View>
          ))}
        </View>
      )}
    </View>
  );
}
