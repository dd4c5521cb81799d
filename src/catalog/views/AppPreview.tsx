/*
 * Describes a mini-app in a sheet, with buttons to play it or to save it. `AppPreview` supplies
 * the sheet, and `Preview` fills it from the catalog entry and from the stats store, which holds
 * the play record and the favourites. Saving changes the store, and the button's label and heart
 * follow from there. Playing closes the sheet first and opens the mini-app after a short delay.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Icon, radius, Sheet, space, T, useStats, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { openApp } from '@/play/open';
import { CATEGORY_BY_ID } from '../categories';
import type { CatalogEntry } from '../types';
import { AppArt } from './AppArt';
import { metaLine, playHistory } from './history';
import { promisesOf } from './tags';

/** The sheet has slid away by then. */
const OPEN_DELAY_MS = 240;

/**
 * Below `THUMB_MAX`, so `AppArt` uses the small copy.
 */
const PICTURE = 128;

export type AppPreviewProps = { def: CatalogEntry; visible: boolean; onClose: () => void };

/** What a mini-app is, before it is opened. */
export function AppPreview({ def, visible, onClose }: AppPreviewProps) {
  return (
    <Sheet visible={visible} onClose={onClose}>
      <Preview def={def} onClose={onClose} />
    </Sheet>
  );
}

function Preview({ def, onClose }: Omit<AppPreviewProps, 'visible'>) {
  const play = useStats((s) => s.plays[def.id]);
  const loved = useStats((s) => s.favorites.includes(def.id));
  const toggleFavorite = useStats((s) => s.toggleFavorite);

  // `onClose` comes first so that the sheet can leave before the mini-app opens. The timer is tied
  // to no effect and still fires if this component has unmounted by then.
  const start = () => {
    onClose();
    setTimeout(() => openApp(def.id), OPEN_DELAY_MS);
  };

  // `useLargeText` is a hook called within the style array, so no early return may be put before
  // this one. With large text the words go below the picture instead of beside it.
  return (
    <View style={styles.column}>
      <View style={[styles.head, useLargeText() && styles.stacked]}>
        <AppArt {...def} width={PICTURE} radius={radius.lg} iconScale={0.38} />
        <Words def={def} />
      </View>
      <Promises def={def} />
      <T variant="caption" dim>
        {playHistory(play, new Date())}
      </T>
      <View style={styles.buttons}>
        <Button label="Play" icon="play" size="lg" onPress={start} style={styles.grow} />
        <Button
          label={loved ? 'Saved' : 'Save'}
          icon={loved ? 'heart' : 'heart-outline'}
          variant="secondary"
          size="lg"
          onPress={() => toggleFavorite(def.id)}
        />
      </View>
    </View>
  );
}

function Words({ def }: { def: CatalogEntry }) {
  const theme = useTheme();
  // May find nothing, in which case the row with the category's icon and title is left out.
  const category = CATEGORY_BY_ID[def.category];
  // The full stop after the tagline is added here, so taglines in the catalog go without one.
  return (
    <View style={styles.words}>
      {category && (
        <View style={styles.category}>
          <Icon name={category.icon} size={15} color={theme.textDim} />
          <T variant="label" dim>
            {category.title}
          </T>
        </View>
      )}
      <T variant="display" accessibilityRole="header">
        {def.title}
      </T>
      <T dim>{def.tagline}.</T>
      <T variant="caption" faint numberOfLines={1} style={styles.meta}>
        {metaLine(def)}
      </T>
    </View>
  );
}

/** What the mini-app's first tags promise, or else its category. */
function Promises({ def }: { def: CatalogEntry }) {
  const theme = useTheme();
  const category = CATEGORY_BY_ID[def.category];
  // Without tags the category's tagline stands in, and without a known category nothing is shown.
  if (!def.tags.length) return category ? <T dim>{category.tagline}.</T> : null;
  // The line doubles as the key, so `promisesOf` must not give the same line twice for one entry.
  return (
    <View style={styles.promises}>
      {promisesOf(def).map(({ icon, line }) => (
        <View key={line} style={styles.promise}>
          <Icon name={icon} size={18} color={theme.textDim} />
          <T style={styles.grow}>{line}</T>
        </View>
      ))}
    </View>
  );
}

/**
 * `words` may shrink so that a long title wraps beside the picture, whose width is fixed.
 */
const styles = StyleSheet.create({
  column: { gap: space.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  words: { flexShrink: 1, gap: space.xs },
  category: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  meta: { marginTop: 2 },
  promises: { gap: space.sm },
  promise: { flexDirection: 'row', gap: space.md, alignItems: 'flex-start' },
  buttons: { flexDirection: 'row', gap: space.sm },
  grow: { flex: 1 },
});
