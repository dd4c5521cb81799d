/*
 * Sets the words of a card and lights them one after another. The pieces are first laid out at
 * full size and width; each reports its measured width, and once all are known setWords picks the
 * letter size and the block width, which are stored in state and lay the pieces out again. The
 * light runs apart from this: each Word derives its own opacity and lift from the shared `reveal`
 * value.
 */
import { useMemo, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { fonts, T } from '@/kit';
import { useFontScale } from '@/platform/fontScale';
import { piecesOf, setWords } from './setWords';

export type WordsProps = {
  text: string;
  /** Of the letters, as long as all lines have room. */
  size: number;
  ink: string;
  width: number;
  height: number;
  /** How many words are lit. */
  reveal: SharedValue<number>;
};

/** The words of a card: the lines that were written, broken into lines of much the same length. */
export function Words({ text, size, ink, width, height, reveal }: WordsProps) {
  const letters = useFontScale();
  const written = useMemo(() => piecesOf(text), [text]);
  // Piece widths at fit 1, by the place of the first word. A ref, since storing one width must not
  // cause a render; only a finished result does.
  const widths = useRef(new Map<number, number>());
  const [set, setSet] = useState({ fit: 1, width });
  const gap = 0.27 * size * letters;
  const measure =
    (first: number) =>
    ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      // Pieces are measured at the current fit, so dividing undoes it: 72 wide at fit 0.8 is
      // stored as 90.
      widths.current.set(first, layout.width / set.fit);
      const all = written.map((pieces) => pieces.map(([{ i }]) => widths.current.get(i)));
      // Waits for the last piece. An empty line is an empty list and holds nothing up.
      if (all.some((line) => line.includes(undefined))) return;
      const next = setWords(all as number[][], gap, lineOf(size) * letters, width, height);
      // Setting an equal result again would render for nothing; the check lets measuring and
      // setting come to rest.
      if (next.fit !== set.fit || next.width !== set.width) setSet(next);
    };
  const row = { columnGap: gap * set.fit };
  // An empty line has no pieces, so its minHeight alone keeps it open.
  return (
    <View style={{ width: set.width }}>
      {written.map((pieces, line) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
        <View key={line} style={[styles.line, row, { minHeight: lineOf(size * set.fit) * letters }]}>
          {pieces.map((piece) => (
            <View key={piece[0].i} onLayout={measure(piece[0].i)} style={[styles.piece, row]}>
              {piece.map(({ word, i }) => (
                <Word key={i} word={word} i={i} reveal={reveal} ink={ink} size={size * set.fit} />
              ))}
            </View>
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
    // Word i lights up while reveal goes from i to i + 1. At 2.5, words 0 and 1 are fully lit,
    // word 2 has light 0.5 (opacity 0.61, 1.5 too low), and word 3 still waits at 0.22.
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
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  piece: { flexDirection: 'row', maxWidth: '100%' },
  word: { flexShrink: 1 },
  letters: { fontFamily: fonts.display, textAlign: 'center' },
});
