import { useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { fonts, T } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import { piecesOf, setWords } from './setWords';

export type WordsProps = {
  words: readonly string[];
  /** Of the letters, as long as all lines have room. */
  size: number;
  ink: string;
  width: number;
  height: number;
  /** How many words are lit. */
  reveal: SharedValue<number>;
};

/** The words of a card, in lines of much the same length. */
export function Words({ words, size, ink, width, height, reveal }: WordsProps) {
  const letters = useFontScale();
  const pieces = piecesOf(words);
  const widths = useRef<number[]>([]);
  const [set, setSet] = useState({ fit: 1, width });
  const gap = 0.27 * size * letters;
  const measure =
    (k: number) =>
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      widths.current[k] = layout.width / set.fit;
      if (pieces.some((_, other) => widths.current[other] === undefined)) return;
      const next = setWords(widths.current, gap, lineOf(size) * letters, width, height);
      if (next.fit !== set.fit || next.width !== set.width) setSet(next);
    };
  const row = { columnGap: gap * set.fit };
  return (
    <View style={[styles.words, row, { width: set.width }]}>
      {pieces.map((piece, k) => (
        <View key={piece[0].i} onLayout={measure(k)} style={[styles.piece, row]}>
          {piece.map(({ word, i }) => (
            <Word key={i} word={word} i={i} reveal={reveal} ink={ink} size={size * set.fit} />
          ))}
        </View>
      ))}
    </View>
  );
}

const lineOf = (size: number) => Math.round(1.28 * size);

type WordProps = {
  word: string;
  /** Its place in the text. */
  i: number;
  reveal: SharedValue<number>;
  ink: string;
  size: number;
};

function Word({ word, i, reveal, ink, size }: WordProps) {
  const lit = useAnimatedStyle(() => {
    const light = Math.min(1, Math.max(0, reveal.value - i));
    return { opacity: 0.22 + 0.78 * light, transform: [{ translateY: 3 * (1 - light) }] };
  });
  return (
    <Animated.View style={[styles.word, lit]}>
      <T color={ink} style={[styles.letters, { fontSize: size, lineHeight: lineOf(size) }]}>
        {word}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  words: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  piece: { flexDirection: 'row', maxWidth: '100%' },
  word: { flexShrink: 1 },
  letters: { fontFamily: fonts.display, textAlign: 'center' },
});
