import { StyleSheet, View } from 'react-native';
import { Card } from 'src/components/Card';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { Palette, Spacing, styles } from 'src/foundation/theme';
import type { AlarmHistoryRow } from './alarmHistory';

interface Props {
  title: string;
  tableHead: readonly [string, string];
  tableData: AlarmHistoryRow[];
  /** The `flex` value of each column. */
  flexColumnWidth: readonly [number, number];
}

export function AlarmHistoryTable({ title, tableHead, tableData, flexColumnWidth }: Props) {
  return (
    <View>
      <Text accessibilityRole="header" style={styles.sectionListHeader}>
        {title}
      </Text>
      {tableData.length === 0 ? (
        <Card style={[styles.noAlarmsContent, local.empty]}>
          <Text style={styles.cardItemText}>{t('ErrorMessages.alarmHistoryEmpty')}</Text>
        </Card>
      ) : (
        <View style={styles.tableContainer}>
          {[tableHead, ...tableData].map((cells, row) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two rows may be alike, and rows never move.
            <View key={row} style={[styles.rowFlexDirection, row > 1 && local.separator]}>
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

const local = StyleSheet.create({
  empty: { marginBottom: Spacing.s },
  separator: { borderTopWidth: 1, borderTopColor: Palette.border },
});
