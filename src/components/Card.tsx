import { StyleSheet, View, type ViewProps } from 'react-native';
import { PAGE_MARGIN, Palette, Radius, Spacing } from 'src/foundation/theme';

interface Props extends ViewProps {
  /** Adds padding. Leave it off around `ListRow`s, which have their own. */
  padded?: boolean;
}

export function Card({ padded, style, ...view }: Props) {
  return <View {...view} style={[local.card, local.top, local.bottom, padded && local.padded, style]} />;
}

export interface RowPosition {
  first: boolean;
  last: boolean;
}

export const rowPosition = (index: number, count: number): RowPosition => ({
  first: index === 0,
  last: index === count - 1,
});

/** A row of a virtualised list, which has no parent view to wrap in a `Card`. Stacked segments look like one card. */
export function CardSegment({ first, last, style, ...view }: RowPosition & ViewProps) {
  return <View {...view} style={[local.card, first && local.top, last && local.bottom, style]} />;
}

const local = StyleSheet.create({
  card: {
    alignSelf: 'stretch',
    marginHorizontal: PAGE_MARGIN,
    backgroundColor: Palette.card,
    borderColor: Palette.border,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderBottomWidth: 1,
    overflow: 'hidden',
  },
  top: { borderTopWidth: 1, borderTopLeftRadius: Radius.card, borderTopRightRadius: Radius.card },
  bottom: { borderBottomLeftRadius: Radius.card, borderBottomRightRadius: Radius.card },
  padded: { padding: Spacing.l },
});
