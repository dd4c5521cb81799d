import { Canvas } from '@shopify/react-native-skia';
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useDerivedValue, useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/numbers/random';
import { STILL, stepClock } from '../breath/clock';
import { type BreathKind, type BreathStep, KIND, LEAD, simple, toPlan } from '../breath/plan';
import { show, useBreathValues } from '../breath/values';
import { coachLines, introPlace, sceneLayout } from '../host/layout';
import { VIZ, VIZ_IDS, type VizId } from './index';
import { Atmos, Haze } from './scene';

/** What the address may ask for; all of it is text. */
export type GalleryProps = {
  /** A scene; without it, all of them. */
  viz?: string;
  /** A moment: the level, the phase and how much of it has passed. For a second phase of its kind, give its `idx`. */
  level?: string;
  phase?: string;
  p?: string;
  idx?: string;
  session?: string;
  time?: string;
  /** 0 is the intro. */
  stage?: string;
  /** Breathes instead of showing a moment. */
  run?: string;
};

/** For those who draw the scenes: any of them at any moment. */
export default function Gallery({ viz, ...moment }: GalleryProps) {
  const { width, height } = useWindowDimensions();
  if (viz) return <Scene id={viz as VizId} width={width} height={height} {...moment} />;
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
      {VIZ_IDS.map((id) => (
        <Scene key={id} id={id} width={Math.floor(width / 4)} height={Math.floor(height / 3)} {...moment} />
      ))}
    </View>
  );
}

const box = simple(4, 4, 4, 4);
/** Rhythms like those that the scenes are made for. */
const PATTERNS: Partial<Record<VizId, BreathStep[]>> = {
  orb: simple(4, 7, 8),
  wave: simple(5.5, 0, 5.5),
  lungs: [{ kind: 'in', secs: 2, to: 0.72 }, ...simple(1, 0, 8)],
  triangle: simple(4, 4, 4),
  nostril: [...simple(4, 4, 6), ...simple(4, 4, 6)],
  rings: simple(4, 0, 8, 1.5),
};

type SceneProps = Omit<GalleryProps, 'viz'> & { id: VizId; width: number; height: number };

function Scene({
  id,
  width,
  height,
  level = '0.5',
  phase = 'in',
  p = level,
  idx,
  session = '0',
  time = '3',
  stage = '1',
  run,
}: SceneProps) {
  const { bg, Component, world } = VIZ[id];
  const pattern = PATTERNS[id] ?? box;
  const values = useBreathValues(Number(stage));
  const clock = useSharedValue({ ...STILL });
  const { radius, runY, wordsTop } = sceneLayout({ area: { width, height }, inset: 0, lines: coachLines(false, 1) });
  const intro = useDerivedValue(() => introPlace(radius, height, 0.56 * height));
  const layout = { radius, runY, wordsTop, intro };
  const shown = useDerivedValue(() => lerp(intro.value.scale, 1, values.stage.value));
  const hero = useDerivedValue(() => [
    { translateX: width / 2 },
    { translateY: lerp(intro.value.y, runY, values.stage.value) },
    { scale: shown.value },
  ]);
  useEffect(() => {
    const plan = toPlan(phase === 'lead' ? [LEAD] : pattern, 0);
    const kind = KIND[phase as BreathKind];
    const found = idx ? Number(idx) : plan.phases.findIndex((each) => each.kind === kind);
    const { dur } = plan.phases[Math.max(0, found)];
    const at = { ...STILL, running: !!run, plan, next: plan, idx: Math.max(0, found), t: Number(p) * dur };
    clock.value = at;
    show(at, values);
    values.fill.value = Number(level);
    values.session.value = Number(session);
    values.stage.value = Number(stage);
    values.time.value = Number(time);
  }, [pattern, phase, p, idx, level, session, stage, time, run, values, clock]);
  useFrameCallback(({ timeSincePreviousFrame }) => {
    const dt = Math.min(0.1, (timeSincePreviousFrame ?? 16) / 1000);
    if (!clock.value.running) return;
    values.time.value += dt;
    stepClock(clock.value, dt);
    show(clock.value, values);
  }, !!run);
  const size = { width, height };
  return (
    <LinearGradient colors={bg} style={size}>
      <Canvas style={size}>
        <Atmos {...size} layout={layout} time={values.time} fill={values.fill} stage={values.stage} world={world} />
        <Component {...size} layout={layout} hero={hero} shown={shown} values={values} pattern={pattern} count={2} active={stage !== '0'} />
        <Haze {...size} />
      </Canvas>
    </LinearGradient>
  );
}
