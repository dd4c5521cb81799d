import { Canvas, Group, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { memo, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useDerivedValue } from 'react-native-reanimated';
import { DUR, fadeIn, Material, useMaterial } from '@/kit';
import { polygon } from '@/kit/canvas/brush';
import { usePicture } from '@/kit/canvas/scene';
import { record } from '@/kit/canvas/still';
import { drawPerson, newPen } from './person';
import { blend, type FigureGeometry, figure, oscAt } from './rig';
import { drawRoom, roomOf, type Size, WALL, WOOD } from './room';
import type { PoseClock } from './usePoseClock';

type StretchSceneProps = Size & { m: PoseClock };

/** The scene is never higher than this share of its width. */
export const TALLEST = 0.92;

/** Always as high as it can become: a canvas that changes its size shows a stretched picture for a moment. */
const canvasOf = (width: number) => ({ width, height: Math.ceil(TALLEST * width) });

const BREATH_SECS = 5;

/** Somebody on a chair in a sunny room, who shows what to do. */
export const StretchScene = memo(function StretchScene({ width, height, m }: StretchSceneProps) {
  return (
    // The figure comes a frame after its room.
    <Animated.View aria-hidden entering={fadeIn(DUR.enter, 100)} style={{ width, height }}>
      <Room width={width} height={height} />
      <Person width={width} height={height} m={m} />
    </Animated.View>
  );
});

/** On a canvas of its own: it never changes, and wall and floor are dear to paint. */
const Room = memo(function Room({ width, height }: Size) {
  const plaster = useMaterial('wall-plaster');
  const wood = useMaterial('kitchen-wood');
  const { wall, floor, room } = useMemo(() => {
    const line = roomOf({ width, height }).floor;
    return {
      wall: rectangle(0, line, width),
      floor: rectangle(line, height, width),
      room: record((canvas) => drawRoom(canvas, { width, height })),
    };
  }, [width, height]);
  return (
    <View style={StyleSheet.absoluteFill}>
      <Canvas style={canvasOf(width)}>
        <Material material={plaster} path={wall} scale={0.4} tint={[1.04, 0.99, 0.92, 1]} bumpiness={0.7} fallback={WALL} />
        <Material material={wood} path={floor} scale={0.3} tint={[1, 0.92, 0.82, 1]} shine={0.25} fallback={WOOD} />
        <Picture picture={room} />
      </Canvas>
    </View>
  );
});

const rectangle = (top: number, bottom: number, width: number) =>
  polygon([
    [0, top],
    [width, top],
    [width, bottom],
    [0, bottom],
  ]);

function Person({ width, height, m }: StretchSceneProps) {
  const { from, a, b, mix, clk, period, phase } = m;
  const [pen] = useState(newPen);
  const geometry = useDerivedValue(() => {
    const pose = blend(from.value, a.value, b.value, oscAt(clk.value, period.value), mix.value);
    const breath = 0.5 + 0.5 * Math.sin((2 * Math.PI * clk.value) / BREATH_SECS);
    return figure(pose, 1, 0, 0, phase.value, breath);
  });
  const draw = useCallback(
    (canvas: SkCanvas, now: FigureGeometry) => {
      'worklet';
      drawPerson(canvas, now, pen);
    },
    [pen],
  );
  const picture = usePicture(geometry, draw);
  const { s, ox, oy } = roomOf({ width, height });
  return (
    <View style={StyleSheet.absoluteFill}>
      <Canvas style={canvasOf(width)}>
        <Group transform={[{ translateX: ox }, { translateY: oy }, { scale: s }]}>
          <Picture picture={picture} />
        </Group>
      </Canvas>
    </View>
  );
}
