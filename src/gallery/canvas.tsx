/*
 * Gallery sections for what is drawn with Skia: a cover that can be wiped away, textured
 * materials, the result sheet with confetti, and an animated scene. They share one fixed area
 * instead of measuring the screen. The scene shows two ways to animate: the rain keeps drops that
 * are moved on step by step, while the moon is worked out from the elapsed seconds alone.
 */
import { Canvas, Fill, LinearGradient, Picture, RoundedRect, type SkCanvas, Skia, vec } from '@shopify/react-native-skia';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { Material, useMaterial } from '@/kit/canvas/material';
import { RevealLayer, useReveal } from '@/kit/canvas/reveal';
import { usePicture, useScene, useSeconds } from '@/kit/canvas/scene';
import { Button } from '@/kit/controls/Button';
import { Celebration } from '@/kit/controls/Celebration';
import { Chip } from '@/kit/controls/choices';
import { ResultSheet } from '@/kit/controls/ResultSheet';
import { T } from '@/kit/controls/T';
import { AreaContext, type PlayArea } from '@/kit/frame/area';
import { type TextureName, textureArt } from '@/kit/look/art';
import { rng } from '@/kit/numbers/random';

/**
 * Used both as a view style and as the value of the area context. Being a constant, it never makes
 * readers of that context render again.
 */
const AREA = { width: 320, height: 360 };

export function Reveal() {
  const [progress, setProgress] = useState(0);
  const [strokes, setStrokes] = useState(0);
  // Progress arrives as a fraction and is shown as a rounded percentage: 0.374 reads "37 %".
  const reveal = useReveal({
    ...AREA,
    brush: 24,
    onProgress: setProgress,
    onStroke: () => setStrokes((n) => n + 1),
    threshold: 0.9,
  });
  // The gradient lies below and is uncovered where the layer above it is wiped away. The numbers
  // 320 and 360 repeat AREA and must change with it.
  return (
    <View style={styles.section}>
      <GestureDetector gesture={reveal.gesture}>
        <View style={AREA} accessibilityLabel="Cover">
          <Canvas style={AREA}>
            <Fill>
              <LinearGradient start={vec(0, 0)} end={vec(320, 360)} colors={['#FFB59E', '#7F6CF2']} />
            </Fill>
            <RevealLayer reveal={reveal}>
              <RoundedRect x={0} y={0} width={320} height={360} r={0} color="#22313A" />
            </RevealLayer>
          </Canvas>
        </View>
      </GestureDetector>
      <T variant="mono">{`${Math.round(progress * 100)} %, ${strokes} strokes`}</T>
      <View style={styles.row}>
        <Button label="Cover again" size="sm" variant="secondary" onPress={reveal.reset} />
        <Button label="Finish" size="sm" variant="secondary" onPress={reveal.finish} />
      </View>
    </View>
  );
}

export function Materials() {
  const [name, setName] = useState<TextureName>('walnut');
  const [shine, setShine] = useState(0);
  const [away, setAway] = useState(false);
  // "away" unmounts the swatch, so showing it again runs useMaterial from the start. The outer
  // view keeps its size meanwhile, and the chips below do not jump.
  return (
    <View style={styles.section}>
      <View style={AREA}>{!away && <Swatch name={name} shine={shine} />}</View>
      <View style={styles.row}>
        {(Object.keys(textureArt) as TextureName[]).map((key) => (
          <Chip key={key} label={key} selected={key === name} onPress={() => setName(key)} />
        ))}
        <Chip label="shine" selected={shine > 0} onPress={() => setShine(shine ? 0 : 0.35)} />
        <Chip label="away" selected={away} onPress={() => setAway(!away)} />
      </View>
    </View>
  );
}

/**
 * One material is drawn twice: over the whole canvas, then inside the circle with its own scale
 * and tint. CIRCLE is declared further down, which works because it is read only when rendering,
 * after the module has run.
 */
function Swatch({ name, shine }: { name: TextureName; shine: number }) {
  const material = useMaterial(name);
  return (
    <Canvas style={AREA}>
      <Material material={material} shine={shine} />
      <Material material={material} path={CIRCLE} scale={0.25} tint={[0.72, 0.4, 0.2, 1]} />
    </Canvas>
  );
}

/**
 * Reaches from 180 to 300 across and from 220 to 340 down, so it lies wholly inside the area.
 */
const CIRCLE = Skia.Path.Circle(240, 280, 60);

export function Results() {
  const [open, setOpen] = useState(false);
  // A count and not a flag: each press gives a new value, so the trigger changes every time and
  // never has to be set back.
  const [burst, setBurst] = useState(0);
  const close = () => setOpen(false);
  return (
    <View style={[styles.section, { minHeight: 300 }]}>
      <Button label="Confetti" size="sm" variant="secondary" onPress={() => setBurst(burst + 1)} />
      <Button label="Result" size="sm" variant="secondary" onPress={() => setOpen(true)} />
      <Celebration trigger={burst} origin={{ x: 180, y: 120 }} />
      <ResultSheet
        visible={open}
        onClose={close}
        title="All done"
        subtitle="Every boat is on the water."
        stats={[
          { label: 'Boats', value: 12 },
          { label: 'Time', value: '4:07' },
          { label: 'Mistakes', value: 0 },
        ]}
        primary={{ label: 'Play again', icon: 'restart', onPress: close }}
        secondary={{ label: 'Close', onPress: close }}
        celebrate
        newBest
      />
    </View>
  );
}

/**
 * The place is a fraction of the area, so the drops fit any size. The speed is in heights of the
 * area per unit of time.
 */
type Drop = { x: number; y: number; speed: number };

/** A scene of the usual size: 200 drops of rain, and a moon that follows from the time alone. */
export function Scene() {
  const [paused, setPaused] = useState(false);
  return (
    <View style={styles.section}>
      <AreaContext.Provider value={AREA}>
        <Rain paused={paused} />
      </AreaContext.Provider>
      <Button label={paused ? 'Go on' : 'Pause'} size="sm" variant="secondary" onPress={() => setPaused(!paused)} />
    </View>
  );
}

/**
 * `paused` goes to both clocks, so the rain and the moon stop together. The pictures are stacked
 * in the order written: the sky, the moon, then the rain in front of it.
 */
function Rain({ paused }: { paused: boolean }) {
  const { picture } = useScene(newRain, stepRain, drawRain, { paused });
  const moon = usePicture(useSeconds({ paused }), drawMoon);
  return (
    <Canvas style={AREA}>
      <Fill color="#10162B" />
      <Picture picture={moon} />
      <Picture picture={picture} />
    </Canvas>
  );
}

/**
 * The fixed seed makes the same rain each time, which helps when comparing screens. The dice are
 * thrown in the order x, y, speed; another order would give another rain.
 */
function newRain(): Drop[] {
  const dice = rng(7);
  return Array.from({ length: 200 }, () => ({ x: dice(), y: dice(), speed: 0.5 + dice() }));
}

function stepRain(drops: Drop[], dt: number) {
  'worklet';
  // Moves the drops in place, without new objects for each frame. The remainder brings a drop back
  // to the top: 0.99 + 1 × 0.02 = 1.01 becomes 0.01. Even a long step leaves y below 1.
  for (const drop of drops) drop.y = (drop.y + drop.speed * dt) % 1;
}

/**
 * Made once for the module, so that drawing a frame does not create a paint.
 */
const WATER = Skia.Paint();
WATER.setColor(Skia.Color('rgba(160,190,255,0.7)'));
WATER.setStrokeWidth(1.5);

function drawRain(canvas: SkCanvas, drops: Drop[], { width, height }: PlayArea) {
  'worklet';
  // The streak grows with the speed, so faster drops look longer. In an area 360 high, a drop at
  // 0.5 with speed 1 runs from 180 to 192.
  for (const { x, y, speed } of drops) canvas.drawLine(x * width, y * height, x * width, y * height + 12 * speed, WATER);
}

const MOON = Skia.Paint();
MOON.setColor(Skia.Color('#F4E4C1'));

function drawMoon(canvas: SkCanvas, seconds: number, { width }: PlayArea) {
  'worklet';
  // Swings 90 to either side of the middle, a full swing taking 2π / 0.5, about 12.6 seconds. At a
  // width of 320 the centre moves between 70 and 250, so with its radius of 26 the moon stays in
  // view.
  canvas.drawCircle(width / 2 + Math.sin(seconds * 0.5) * 90, 90, 26, MOON);
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: 20, gap: 12, alignItems: 'flex-start' },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
