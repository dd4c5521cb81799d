import { Canvas, Picture, Skia } from '@shopify/react-native-skia';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { layout, radius, space, useTheme } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { breakLines } from '@/kit/canvas/lines';
import { drawStamp, record } from '@/kit/canvas/still';
import { TextField } from '@/kit/controls/TextField';

const WIDTH = 320;
const LINE = 36;
const PLAIN = Skia.Paint();

/** What somebody types, and how it looks on a canvas. */
export function CanvasLetters() {
  const theme = useTheme();
  const [text, setText] = useState('The train 🚂 was late, Привет, שלום, こんにちは');
  const letters = useLetters('Manrope_600SemiBold', 24);
  const picture = useMemo(
    () =>
      record((canvas) => {
        if (!letters) return;
        for (const [i, line] of breakLines(text, (words) => letters.width(words) <= WIDTH).entries()) {
          drawStamp(canvas, letters.paint(line, theme.accent), (WIDTH - letters.width(line)) / 2, (i + 1) * LINE, 1, PLAIN);
        }
      }),
    [letters, text, theme.accent],
  );
  return (
    <View style={styles.section}>
      <TextField label="Words" value={text} onChangeText={setText} multiline style={[styles.field, { backgroundColor: theme.surface2 }]} />
      <Canvas style={styles.canvas}>
        <Picture picture={picture} />
      </Canvas>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: space.lg },
  field: { minHeight: 80, padding: space.md, borderRadius: radius.md },
  canvas: { width: WIDTH, height: 5 * LINE },
});
