/*
 * Shows the active compartment on a card and lets the user change it in a modal tree. A press in
 * the tree sets only a local pick, which the card and the tree both display at once. The Done
 * button commits it: `done` closes the modal, dispatches the selection to the store and saves it
 * for the user. The tree keeps its own set of expanded ids and flattens the nested items into list
 * rows on each render.
 */
import { useRef, useState } from 'react';
import { AccessibilityInfo, FlatList, ScrollView, StatusBar, View } from 'react-native';
import { useClaims } from 'src/data';
import { ACTIONS, ChildrenSpace, Closed, NODATA, NoChildrenSpace } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { store, useSection } from 'src/foundation/store';
import { MIN_TOUCH_SIZE, styles } from 'src/foundation/theme';
import type { CompartmentTreeItem } from 'src/foundation/types';
import { storeCompartment, userIdOf } from 'src/foundation/userInfo';
import { ListContextReset } from 'src/platform/ListContextReset';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { Button } from './Button';
import { useInsets } from './insets';
import { PickerCard } from './PickerCard';
import { QueuedModal } from './QueuedModal';
import { Text } from './Text';
import { Touchable } from './Touchable';

/**
 * Both indents are multiplied by the row's level plus one: a tenancy row at level 0 starts at 15,
 * a compartment at level 1 at 70 and one at level 2 at 105.
 */
const TENANCY_INDENT = 15;
const COMPARTMENT_INDENT = 35;

/** Shows the active compartment and opens the compartment tree to change it. */
export function CompartmentPicker() {
  const claims = useClaims();
  const active = useSection('ActiveCompartment')?.activeCompartment;
  const items = useSection('CompartmentList')?.compartmentItems ?? [];
  const [open, setOpen] = useState(false);
  // The row pressed last since the tree was opened; undefined means that nothing has been pressed,
  // so the selection follows the store.
  const [picked, setPicked] = useState<CompartmentTreeItem>();
  const label = useRef<View>(null);

  // The first top-level item stands for the tenancy. Until the list has items, the sign-in claims
  // supply an id and a name, so the card needn't wait for the list; without either, it shows an
  // empty value.
  const tenancy =
    items[0] ?? (claims?.tenant ? { id: claims.tenant, name: claims.tenant_name ?? '' } : undefined);
  // A pending pick wins over the stored compartment, and the tenancy is the default when no
  // compartment with an id is active.
  const selected = picked ?? (active?.id ? active : tenancy);

  // The sole way to close the tree, because the modal's `onRequestClose` does nothing. Pressing
  // Done without a pick commits the current selection again.
  function done() {
    setOpen(false);
    logAllTelemetry(PageVisitMetrics.COMPARTMENT_PICKER, TelemetryType.PageView);
    // Without items there was nothing to choose from: they may have failed to load, or still be on their way.
    if (selected && items.length) {
      store.dispatch({ type: ACTIONS.ActiveCompartment, payload: { activeCompartment: selected } });
      // The save isn't awaited, so the modal closes without waiting for it. Without claims there
      // is no user id to save under, and the choice goes to the store alone.
      if (claims) void storeCompartment(userIdOf(claims), selected);
    }
    // Clear the pick once it is dispatched; otherwise it would keep hiding later changes to the
    // active compartment in the store.
    setPicked(undefined);
    // react-native-web lacks this method; its Modal restores the focus itself.
    if (label.current) AccessibilityInfo.sendAccessibilityEvent?.(label.current, 'focus');
  }

  return (
    <>
      <PickerCard
        label={t('CompartmentPicker.compartmentPicker')}
        labelRef={label}
        value={selected?.name ?? ''}
        valueLabel={t('AccessibilityLabelsAndHints.activeCompartment', { activeCompartment: selected?.name })}
        valueTestID="activeCompartment"
        onPress={() => setOpen(true)}
      />
      {open && <StatusBar barStyle="dark-content" />}
      <QueuedModal
        accessibilityLabel={t('CompartmentPicker.selectCompartment')}
        animationType="slide"
        visible={open}
        onRequestClose={() => {}}
      >
        <ListContextReset>
          <CompartmentTree items={items} selected={selected} onPick={setPicked} onDone={done} />
        </ListContextReset>
      </QueuedModal>
    </>
  );
}

interface TreeProps {
  items: CompartmentTreeItem[];
  selected?: CompartmentTreeItem;
  onPick: (item: CompartmentTreeItem) => void;
  onDone: () => void;
}

/**
 * The parent owns the selection and this component the expansion, which starts empty, so that at
 * first only the top-level items are listed.
 */
function CompartmentTree({ items, selected, onPick, onDone }: TreeProps) {
  const [expandedIds, setExpandedIds] = useState<ReadonlySet<string>>(new Set());
  const { top, bottom } = useInsets();

  // One press both picks a row and toggles its children. Leaves return early, so their ids don't
  // enter the set.
  function press(item: CompartmentTreeItem) {
    onPick(item);
    if (!item.children?.length) return;
    // Copy the set: React compares state by identity and would skip the render if the old set were
    // changed in place.
    const next = new Set(expandedIds);
    // `delete` returns true if the id was present, so this toggles it. Ids of expanded descendants
    // stay: with A and its child B open, closing A leaves B in the set, and opening A again shows
    // B still expanded.
    if (!next.delete(item.id)) next.add(item.id);
    setExpandedIds(next);
  }

  // The horizontal scroll view around the vertical list keeps deep rows reachable: a compartment
  // at level 5 is indented by 210.
  return (
    <View accessibilityViewIsModal style={[styles.centeredView, { paddingBottom: bottom, paddingTop: top }]}>
      <View style={styles.modalView}>
        <Text accessibilityRole="header" style={styles.modalHeader}>
          {t('CompartmentPicker.selectCompartment')}
        </Text>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.treeViewContainer}
          contentContainerStyle={styles.modalHorizontalContainer}
        >
          <FlatList
            data={visibleRows(items, expandedIds)}
            initialNumToRender={20}
            keyExtractor={({ item }) => item.id}
            showsVerticalScrollIndicator={false}
            style={styles.modalScrollView}
            renderItem={({ item: { item, level } }) => {
              const hasChildren = Boolean(item.children?.length);
              const expanded = expandedIds.has(item.id);
              return (
                <Touchable
                  accessibilityLabel={item.name}
                  accessibilityRole="button"
                  aria-expanded={hasChildren ? expanded : undefined}
                  accessibilityState={{ selected: item.id === selected?.id }}
                  onPress={() => press(item)}
                  testID={t('AccessibilityLabelsAndHints.compartmentList')}
                  style={{
                    minHeight: MIN_TOUCH_SIZE,
                    marginLeft:
                      (item.id.includes('tenancy') ? TENANCY_INDENT : COMPARTMENT_INDENT) * (level + 1),
                  }}
                >
                  <Text style={[styles.treeViewText, item.id === selected?.id && styles.boldText]}>
                    {getIndicator(expanded, hasChildren)}
                    {hasChildren ? ChildrenSpace : NoChildrenSpace}
                    {item.name}
                  </Text>
                </Touchable>
              );
            }}
          />
        </ScrollView>
        <Button
          title={t('CompartmentPicker.done')}
          testID="compartmentSelectionDone"
          onPress={onDone}
          style={styles.openButton}
          textStyle={styles.textStyle}
        />
      </View>
    </View>
  );
}

export function getIndicator(expanded: boolean, hasChildren: boolean): string {
  if (!hasChildren) return '';
  return expanded ? NODATA : Closed;
}

/** Flattens the tree: each expanded compartment is followed by its children. */
function visibleRows(
  items: CompartmentTreeItem[],
  expandedIds: ReadonlySet<string>,
  level = 0,
): { item: CompartmentTreeItem; level: number }[] {
  // Depth first, so children directly follow their parent, one level deeper. A collapsed item ends
  // the descent, which hides its descendants even if their own ids are in the set.
  return items.flatMap((item) => [
    { item, level },
    ...(expandedIds.has(item.id) ? visibleRows(item.children ?? [], expandedIds, level + 1) : []),
  ]);
}
