/*
 * Shows the current entry on a card and opens a list to choose another. A choice updates the
 * card's entry and, separately, a `choice` state whose effect tells the parent once the new
 * selection has been rendered. Cancelling closes the list and leaves both as they were.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { PAGE_MARGIN, Spacing, styles } from 'src/foundation/theme';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { PickerCard } from './PickerCard';
import { PickerList } from './PickerList';
import { Text } from './Text';

interface Entry {
  name: string;
  value: string;
}

interface Props {
  list: readonly Entry[];
  /** The initial selection; later changes are ignored. */
  defaultValue: Entry;
  /** Called after the card has rendered the new selection. */
  updateFunction: (entry: Entry) => void;
  headerText: string;
  sectionHeaderText?: string;
  /** The state of the request for `list`. On "failed" the open list closes. */
  state?: 'loading' | 'failed';
  onOpen?: () => void;
}

export function DropdownPicker(props: Props) {
  const { list, defaultValue, updateFunction, headerText, sectionHeaderText, state, onOpen } = props;
  const [selected, setSelected] = useState(defaultValue);
  // Undefined until the user chooses, so the effect doesn't report `defaultValue` on mount.
  const [choice, setChoice] = useState<Entry>();
  const [open, setOpen] = useState(false);
  // Setting state during render makes React render again before showing the list; `open` is then
  // false, so this can't loop.
  if (open && state === 'failed') setOpen(false);

  // Calls the latest `updateFunction` without depending on it: a parent that passes a new function
  // on each render doesn't get the same choice reported again.
  const notifyChange = useEffectEvent(updateFunction);
  useEffect(() => {
    if (choice) notifyChange(choice);
  }, [choice]);

  return (
    <View>
      {sectionHeaderText ? (
        <Text
          style={[
            styles.settingItemSectionHeading,
            { paddingBottom: Spacing.s, paddingHorizontal: PAGE_MARGIN },
          ]}
        >
          {sectionHeaderText}
        </Text>
      ) : null}
      <PickerCard
        label={headerText}
        value={selected.name}
        onPress={() => {
          setOpen(true);
          onOpen?.();
        }}
      />
      <PickerList
        title={headerText}
        dimmed
        visible={open}
        loading={state === 'loading'}
        rows={list.map((entry) => ({ ...entry, key: entry.value }))}
        onChoose={({ name, value }) => {
          setSelected({ name, value });
          // A new object each time, so choosing the same entry twice runs the effect twice.
          // Picking out the two fields also drops the `key` added for the rows.
          setChoice({ name, value });
          setOpen(false);
        }}
        onCancel={() => {
          setOpen(false);
          logAllTelemetry(PageVisitMetrics.COMPARTMENT_PICKER, TelemetryType.PageView);
        }}
        style={styles.limitDropDownBody}
      />
    </View>
  );
}
