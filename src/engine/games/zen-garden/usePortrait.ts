import type { SkCanvas, SkImage } from '@shopify/react-native-skia';
import { useEffect, useRef } from 'react';
import { useArea } from '@/kit/frame/area';
import { drawGarden, type GardenArt, paintSand } from './art';
import { newCast } from './cast';
import type { Kept } from './kept';
import { burnsIn } from './lights';
import { newGarden, type Place } from './world';

/** Draws the garden for its next opening, on the script thread: the sand of the game itself belongs to the other one. */
export function usePortrait(place: Place, dark: boolean, art?: GardenArt) {
  const area = useArea();
  const last = useRef<{ marks: readonly string[]; sand: SkImage }>(undefined);
  useEffect(
    () => () => {
      last.current?.sand.dispose();
      last.current = undefined;
    },
    [],
  );
  return (canvas: SkCanvas, kept: Kept) => {
    const { marks, things } = kept;
    if (!art) return;
    if (last.current?.marks !== marks) {
      last.current?.sand.dispose();
      last.current = { marks, sand: paintSand(place, dark, marks, art) };
    }
    const garden = newGarden(place, things, { burns: burnsIn(kept, dark) });
    drawGarden(canvas, garden, area, { ...art, sand: last.current.sand, cast: newCast(art.cast.dots.image) });
  };
}
