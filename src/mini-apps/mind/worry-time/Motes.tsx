/*
 * Draws one short burst of paper scraps that fly up, turn over and fade, each with a soft light
 * and a shadow. `Motes` keeps the burst mounted for its time, `Burst` gives it a canvas and a
 * clock, and `drawMotes` works out each scrap from its number, the seed and the seconds alone. No
 * positions are stored between frames, so the same seed flies the same way again. The paints are
 * shared by all scraps and need their alpha set before each use.
 */
import { Canvas, Picture, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { fill, newPaint, type Point, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { usePicture, useSeconds } from '@/kit/canvas/scene';
import { useTimers } from '@/kit/time/timers';
import { PAPER_TINTS } from './pictures';

const MOTES = 18;
/** After so long the last one is gone. */
const BURST_MS = 2300;
/** Where they fly, around the point from which they come. */
const REACH = { left: 130, up: 230, down: 30 };

const TINTS = PAPER_TINTS.map((tint) => Skia.Color(tint));
const PAPER = newPaint();
/** Paper before paper needs a shadow to be seen. */
const SHADOW = fill('#4D2B0F');
const SHINE = softLight('#FFE8B8', [
  [0, '#FFEDC2', 0.34],
  [0.3, '#FFE6B3', 0.15],
  [0.6, '#FFE6B3', 0.04],
  [1, '#FFE0A8', 0],
]);

/** Scraps torn from a slip, about one unit wide: two edges cut, two torn. */
const SCRAPS = (
  [
    [-0.6, -0.32, 0.5, -0.36, 0.44, -0.16, 0.54, 0.02, 0.42, 0.3, 0.12, 0.26, -0.08, 0.36, -0.58, 0.3],
    [-0.46, -0.4, 0.1, -0.34, 0.56, -0.4, 0.4, -0.04, 0.46, 0.14, 0.16, 0.24, 0.02, 0.42, -0.5, 0.38],
    [-0.62, -0.2, -0.2, -0.3, 0.1, -0.24, 0.6, -0.3, 0.62, 0.16, 0.2, 0.12, -0.1, 0.24, -0.56, 0.2],
  ] as const
).map((edge) => polygon(Array.from({ length: edge.length / 2 }, (_, i): Point => [edge[2 * i], edge[2 * i + 1]])));

function drawMotes(canvas: SkCanvas, seed: number, seconds: number) {
  'worklet';
  for (let i = 0; i < MOTES; i++) {
    // Each scrap starts 25 ms after the one before and flies for 1300 to 1750 ms. Number 15 ends
    // last, at 375 + 1750 = 2125 ms, so `BURST_MS` has to stay above that if these numbers change.
    const progress = (1000 * seconds - 25 * i) / (1300 + 150 * (i % 4));
    if (progress <= 0 || progress >= 1) continue;
    // Fast at first, then slowing: halfway through its time a scrap has done 0.75 of its way.
    const k = 1 - (1 - progress) ** 2;
    // Steps of 137.5 degrees send neighbours to different sides, and the seed turns the whole
    // burst.
    const angle = (((137.5 * i + 31 * seed) % 360) * Math.PI) / 180;
    const far = 40 + ((53 * i + seed) % 70);
    const size = (4 + 3 * (i % 3)) * (1 - 0.5 * k);
    const opacity = k < 0.1 ? 10 * k : 1 - k;
    const x = Math.cos(angle) * far * k + 5 * Math.sin(3 * seconds + i) * k;
    // The lift of 160 outweighs the sideways circle, which is at most 55 high, so every scrap ends
    // above its start. The farthest end about 115 to the side and 215 up, and `REACH` must leave
    // room for that.
    const y = Math.sin(angle) * far * 0.5 * k - 160 * k;
    drawLight(canvas, x, y, 2.6 * size, opacity, SHINE);

    const scrap = SCRAPS[i % SCRAPS.length];
    const paper = Math.sqrt(opacity); // it stays longer than its shine
    const turn = i * 47 + 90 * seconds * (i % 2 ? 1 : -1);
    const flip = Math.cos(seconds * (2.4 + 0.5 * (i % 5)) + 1.9 * i);
    // The scrap seems to turn over by changing its height. At least a fifth remains, so it doesn't
    // vanish edge-on, and a negative value mirrors it to show its back.
    const height = 2 * size * (flip < 0 ? Math.min(-0.2, flip) : Math.max(0.2, flip));
    SHADOW.setAlphaf(0.3 * paper);
    canvas.save();
    canvas.translate(x + 0.8, y + 1.6);
    canvas.rotate(turn, 0, 0);
    canvas.scale(2.1 * size, 1.07 * height);
    canvas.drawPath(scrap, SHADOW);
    canvas.restore();

    // The seed must be a whole number from zero up, or this index finds no tint.
    PAPER.setColor(TINTS[(i + seed) % TINTS.length]);
    PAPER.setAlphaf(paper);
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(turn, 0, 0);
    canvas.scale(2 * size, height);
    canvas.drawPath(scrap, PAPER);
    if (flip < 0) {
      // The side away from the light.
      SHADOW.setAlphaf(0.14 * paper);
      canvas.drawPath(scrap, SHADOW);
    }
    canvas.restore();
  }
}

/** A worry let go: scraps of its paper fly up from the middle of where this stands, once. Another burst needs another `key`. */
export function Motes({ seed }: { seed: number }) {
  const [flying, setFlying] = useState(true);
  const timers = useTimers();
  // Unmounting the burst also takes away its canvas, so nothing is drawn once the scraps are gone.
  useEffect(() => timers.after(BURST_MS, () => setFlying(false)), [timers]);
  return flying && <Burst seed={seed} />;
}

function Burst({ seed }: { seed: number }) {
  const draw = useCallback(
    (canvas: SkCanvas, seconds: number) => {
      'worklet';
      // The canvas begins `REACH.left` and `REACH.up` before the anchor point; moving the origin
      // by as much puts 0, 0 back on it.
      canvas.translate(REACH.left, REACH.up);
      drawMotes(canvas, seed, seconds);
    },
    [seed],
  );
  const picture = usePicture(useSeconds(), draw);
  return (
    <View aria-hidden style={styles.sky}>
      <Canvas style={styles.canvas}>
        <Picture picture={picture} />
      </Canvas>
    </View>
  );
}

const styles = StyleSheet.create({
  sky: { position: 'absolute', left: '50%', top: '50%', pointerEvents: 'none' },
  canvas: { position: 'absolute', left: -REACH.left, top: -REACH.up, width: 2 * REACH.left, height: REACH.up + REACH.down },
});
