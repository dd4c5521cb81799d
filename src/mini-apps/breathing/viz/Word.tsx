import { Group, type SkFont, Text } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { textWidth } from '@/kit/canvas/textWidth';

/** Smaller letters than these can't be read on a phone. */
const SMALLEST = 11;

type WordProps = {
  font: SkFont;
  text: string;
  /** The middle of its foot, from which it grows where the figure is shown small. */
  x?: number;
  y: number;
  /** In degrees, round the middle of the figure. */
  turn?: number;
  /** Grows downwards: `y` is where its head is. */
  hangs?: boolean;
  /** How large the figure is shown. */
  shown: SharedValue<number>;
  color: string;
  opacity?: SharedValue<number>;
};

/** A word of a figure. It never gets too small to read. */
export function Word({ font, text, x = 0, y, turn = 0, hangs, shown, ...ink }: WordProps) {
  const size = font.getSize();
  const place = useDerivedValue(() => [
    { rotate: (turn * Math.PI) / 180 },
    { translateX: x },
    { translateY: y },
    { scale: Math.max(1, SMALLEST / (size * shown.value)) },
  ]);
  return (
    <Group transform={place}>
      <Text font={font} text={text} x={-textWidth(font, text) / 2} y={hangs ? 0.72 * size : 0} {...ink} />
    </Group>
  );
}
