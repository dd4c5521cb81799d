import { Image } from 'react-native';
import Animated from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { fadeIn } from '@/kit/look/motion';
import type { Places } from './places';
import { COLUMNS } from './rules';

/** How wide the picture is for its height. */
const SHAPE = 1.43;

/** Where they all live: it lies on the empty table once everybody is home. */
export function Village({ layout: { places, pitch, floor }, dark }: { layout: Places; dark: boolean }) {
  const { x, y } = places[COLUMNS[0]];
  const width = Math.min(7 * pitch, 0.9 * SHAPE * (floor - y));
  const height = width / SHAPE;
  return (
    <Animated.View
      entering={fadeIn(1200)}
      style={{
        position: 'absolute',
        left: x + (8 * pitch - width) / 2,
        top: y + 0.4 * (floor - y - height),
        width,
        height,
        borderRadius: 0.045 * width,
        backgroundColor: dark ? '#1B2B2A' : '#F1EADB', // card, until the picture is there
        transform: [{ rotate: '-1.5deg' }],
        boxShadow: '3px 7px 14px rgba(12,18,20,0.45)',
        pointerEvents: 'none',
      }}
    >
      <Image
        source={artPictures['freecell-village']}
        accessibilityLabel="Four houses on a hill at night, with light in all windows"
        style={{ width, height, opacity: dark ? 0.82 : 1 }}
      />
    </Animated.View>
  );
}
