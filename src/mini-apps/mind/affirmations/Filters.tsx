import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { layout, playSound, space } from '@/kit';
import { PaperChip } from '../PaperChip';
import { THEME_ORDER, THEMES } from './cards';
import { filteredBy } from './deck';
import type { Deck } from './useDeck';

/** Which cards lie in the deck. */
export function Filters({ favs, mine, filter, change }: Deck) {
  const scroll = useRef<ScrollView>(null);
  const places = useRef<Record<string, number>>({});
  // One that was chosen last time, or by writing a card, may stand out of sight.
  const reveal = (animated: boolean) => scroll.current?.scrollTo({ x: (places.current[filter] ?? 0) - 2 * layout.gutter, animated });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another choice moves the row
  useEffect(() => reveal(true), [filter]);

  const choices = [
    { value: 'all', label: 'All' },
    { value: 'favs', label: `Favourites · ${favs.length}` },
    { value: 'mine', label: `Mine · ${mine.length}` },
    ...THEME_ORDER.map((theme) => ({ value: theme as string, label: THEMES[theme].label })),
  ];
  return (
    <ScrollView
      ref={scroll}
      horizontal
      showsHorizontalScrollIndicator={false}
      onContentSizeChange={() => reveal(false)}
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {choices.map(({ value, label }) => (
        <View
          key={value}
          onLayout={({ nativeEvent }) => {
            places.current[value] = nativeEvent.layout.x;
          }}
        >
          <PaperChip
            label={label}
            selected={value === filter}
            onPress={() => {
              playSound('select', { volume: 0.3 });
              change(filteredBy(value));
            }}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  chips: { gap: space.sm, paddingHorizontal: layout.gutter, paddingVertical: space.xs },
});
