import { Skia, type SkPath } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';

type Freed = { dispose(): void };
type Kept<Drawn> = { last?: Drawn; before?: Drawn };

/** For what is drawn anew at every frame. */
export const useDrawn = <Drawn extends Freed>() => useSharedValue<Kept<Drawn>>({});

/** Frees the one before the last: the last may still be on its way to the canvas. */
export function keep<Drawn extends Freed>(drawn: SharedValue<Kept<Drawn>>, next: Drawn) {
  'worklet';
  const kept = drawn.value;
  kept.before?.dispose();
  kept.before = kept.last;
  kept.last = next;
  return next;
}

/** Draws a path anew at every frame. */
export function usePen() {
  const builder = useMemo(() => Skia.PathBuilder.Make(), []);
  const drawn = useDrawn<SkPath>();
  return useMemo(() => ({ builder, drawn }), [builder, drawn]);
}

/** Gives the path that the pen has drawn. */
export function lift({ builder, drawn }: ReturnType<typeof usePen>) {
  'worklet';
  return keep(drawn, builder.detach());
}
