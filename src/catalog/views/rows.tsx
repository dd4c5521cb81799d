/*
 * Draws a mini-app as a row in two forms: one built on the kit's `Row` to sit in a group, the
 * other a pressable of its own with an optional card around it. Both show the art, the title and a
 * second line that falls back to the tagline, and both open the mini-app unless the caller passes
 * `onPress`.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, layout, Row, radius, space, T, Tap, useTheme } from '@/kit';
import type { Theme } from '@/kit/look/theme';
import { openApp } from '@/play/open';
import type { CatalogEntry } from '../types';
import { AppArt } from './AppArt';
import { spokenTile } from './history';

const ART = 40;

export type AppListRowProps = { def: CatalogEntry; subtitle?: string; value?: string; onPress?: () => void };

/** A mini-app as a row of a `Group`. */
export function AppListRow({ def, subtitle = def.tagline, value, onPress }: AppListRowProps) {
  // The tagline replaces only an undefined subtitle. An empty string stays empty, and `spokenTile`
  // then leaves it out of the label. `value` is not part of the label passed here.
  return (
    <Row
      leading={<AppArt id={def.id} colors={def.colors} icon={def.icon} width={ART} radius={0} iconScale={0.45} />}
      title={def.title}
      titleVariant="heading"
      subtitle={subtitle}
      subtitleLines={2}
      value={value}
      trailing="chevron"
      onPress={onPress ?? (() => openApp(def.id))}
      accessibilityLabel={spokenTile(def.title, subtitle)}
    />
  );
}

/** The edge that lifts a row off the page. */
export const depth = (theme: Theme) => ({ borderWidth: StyleSheet.hairlineWidth, borderColor: theme.line });

export type AppRowProps = {
  def: CatalogEntry;
  meta?: string;
  /** Stands in the chevron's place. */
  right?: ReactNode;
  /**
   * Runs instead of opening the mini-app, not in addition to it.
   */
  onPress?: () => void;
  /** Without a card of its own. */
  flat?: boolean;
  /** A line above a flat row. */
  divider?: boolean;
};

/** A mini-app as a row that stands alone. */
export const AppRow = memo(function AppRow({ def, meta = def.tagline, right, onPress, flat, divider }: AppRowProps) {
  // The memo helps only while the props stay the same: an inline `right` or `onPress` is a new
  // value at each render of the parent and draws the row again.
  const theme = useTheme();
  const card = { ...depth(theme), ...styles.card, backgroundColor: theme.surface };
  const line = { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: theme.line };
  // `divider` counts only on a flat row; without it the style is undefined, which React Native
  // ignores. The chevron appears when `right` is null or undefined, so passing `false` leaves that
  // place empty.
  return (
    <Tap
      onPress={onPress ?? (() => openApp(def.id))}
      accessibilityRole="button"
      accessibilityLabel={spokenTile(def.title, meta)}
      style={[styles.row, flat ? divider && line : card]}
    >
      <AppArt id={def.id} colors={def.colors} icon={def.icon} width={ART} radius={radius.sm} iconScale={0.45} />
      <View style={styles.words}>
        <T variant="heading" numberOfLines={1}>
          {def.title}
        </T>
        <T variant="caption" dim numberOfLines={1}>
          {meta}
        </T>
      </View>
      {right ?? <Icon name="chevron-right" size={16} color={theme.textFaint} />}
    </Tap>
  );
});

/**
 * The art of 40 and the padding of 10 above and below add up to the minimum height of 60. `words`
 * takes the remaining width, so a long title is cut short and does not push out what stands at the
 * right.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, minHeight: 60, paddingVertical: 10 },
  card: { paddingHorizontal: layout.rowPadX, borderRadius: radius.md },
  words: { flex: 1, gap: 2 },
});
