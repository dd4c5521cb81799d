import { memo, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CatalogEntry } from '@/catalog/types';
import { AppArt, groundOf, WholePicture } from '@/catalog/views';
import { layout, radius, T, Tap, useJournal, useSettings, useStats } from '@/kit';
import { useProgress } from '@/kit/memory/progress';
import { type OpenFrom, openApp } from '@/play/open';
import { continuePick, type ReturnPick, returnPick } from './picks';

export function useReturnPick(now: Date, daysAway?: number) {
  const recents = useStats((s) => s.recents);
  const favorites = useStats((s) => s.favorites);
  const plays = useStats((s) => s.plays);
  const days = useStats((s) => s.days);
  const completions = useProgress((s) => s.completions);
  const moods = useJournal((s) => s.moods);
  const prefs = useSettings((s) => s.recPrefs);
  return useMemo(
    () => returnPick(now, daysAway, { recents, favorites, plays, days, completions, moods, prefs }),
    [now, daysAway, recents, favorites, plays, days, completions, moods, prefs],
  );
}

export function useContinuePick(now: Date) {
  const recents = useStats((s) => s.recents);
  const plays = useStats((s) => s.plays);
  const completions = useProgress((s) => s.completions);
  return continuePick(now, { recents, plays, completions });
}

export const ContinueCard = ({ def }: { def: CatalogEntry }) => (
  <PickCard def={def} caption="Continue" from="continue" label={`Continue ${def.title}`} />
);

export const ReturnCard = ({ pick: { def, why } }: { pick: ReturnPick }) => (
  <PickCard def={def} caption={why} from="return" label={`${def.title}. ${why}`} />
);

const CARD_H = 96;

type PickCardProps = { def: CatalogEntry; caption: string; from: OpenFrom; label: string };

/** A wide card that points at one mini-app. */
export const PickCard = memo(function PickCard({ def, caption, from, label }: PickCardProps) {
  const width = useWindowDimensions().width - 2 * layout.gutter;
  const ground = groundOf(def.colors[1]);
  return (
    <Tap
      onPress={() => openApp(def.id, from)}
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[styles.card, { width, backgroundColor: ground }]}
    >
      <WholePicture ground={ground} size={CARD_H}>
        <AppArt {...def} width={CARD_H} radius={0} />
      </WholePicture>
      <View style={styles.words}>
        <T variant="caption" color="rgba(255,255,255,0.8)" numberOfLines={1} adjustsFontSizeToFit>
          {caption}
        </T>
        <T variant="heading" color="#FFFFFF" numberOfLines={2}>
          {def.title}
        </T>
      </View>
    </Tap>
  );
});

const styles = StyleSheet.create({
  card: { height: CARD_H, marginHorizontal: layout.gutter, borderRadius: radius.md, overflow: 'hidden' },
  words: { position: 'absolute', top: 0, bottom: 0, left: 16, right: CARD_H + 8, justifyContent: 'center', gap: 2 },
});
