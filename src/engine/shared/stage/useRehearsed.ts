import { Skia } from '@shopify/react-native-skia';
import { useEffect, useMemo, useRef } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import type { Draw } from '@/kit/canvas/scene';
import type { Toy } from './useToy';

/** Next to nothing, but not nothing: what can't be seen at all is not drawn. */
const UNSEEN = Skia.Paint();
UNSEEN.setAlphaf(1 / 255);

/** No finger has this number. */
const NOBODY = -1000;
/** In seconds. */
const STEP = 0.05;

/**
 * A graphics card learns how to draw a thing when it first meets it, and that takes as long as several frames. So whatever a first touch
 * brings is drawn while the game is still covered: an unseen finger taps and strokes a world that is then thrown away.
 */
export function useRehearsed<Kept extends object, Place extends object, World extends { events: object[] }, Art extends object>(
  { rehearses, draw, step, hands, end }: Toy<Kept, Place, World, Art>,
  art: Art | undefined,
  make: () => World,
): Draw<World, Art> {
  const makes = useRef(make);
  useEffect(() => {
    makes.current = make;
  });
  const other = useSharedValue<World | undefined>(undefined);
  useEffect(() => {
    if (rehearses && art) other.set(makes.current());
  }, [rehearses, art, other]);

  return useMemo(() => {
    if (!rehearses) return draw;
    const { down, move, up } = hands;
    return (canvas, world, area, painted) => {
      'worklet';
      draw(canvas, world, area, painted);
      const now = other.get();
      if (!now) return;
      other.set(undefined);
      const { width, height } = area;
      canvas.saveLayer(UNSEEN);
      for (const long of [0, 0.5]) {
        const [x, y] = [(0.5 - 0.5 * long) * width, 0.47 * height];
        down?.(now, NOBODY, x, y);
        for (let n = 1; n <= 8; n++) {
          if (long > 0) move?.(now, NOBODY, x + (n / 8) * long * width, y);
          step(now, 0.02, area);
        }
        draw(canvas, now, area, painted);
        up?.(now, NOBODY, x + long * width, y);
        // soon after the finger has left, and then more seldom
        for (let n = 1, looks = 1; n * STEP <= rehearses; n++) {
          step(now, STEP, area);
          if (n < looks) continue;
          draw(canvas, now, area, painted);
          looks *= 4;
        }
      }
      canvas.restore();
      end?.(now);
    };
  }, [rehearses, draw, step, hands, end, other]);
}
