import { BlendColor, Canvas, Group, Image, LinearGradient, Path, type SkImage, Skia, vec } from '@shopify/react-native-skia';
import { type ReactNode, useEffect, useState } from 'react';
import { ReduceMotion, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { artPictures } from '@/generated/pictures';
import { DUR } from '@/kit';
import { loadImage } from '@/kit/canvas/paint';
import { SMOOTH } from '@/kit/canvas/still';
import { useSwing } from '../swing';
import { OUTLINE } from './outline';
import { AURA, BODY } from './pictures';
import { BODY_H } from './regions';

/** The figure's outline, in its units. */
export const bodyPath = Skia.Path.MakeFromSVGString(OUTLINE) ?? Skia.Path.Make();

const RIM = {
  dark: ['rgba(255,232,206,0.42)', 'rgba(255,226,196,0.2)', 'rgba(255,255,255,0.06)'],
  light: ['rgba(150,92,56,0.4)', 'rgba(150,92,56,0.3)', 'rgba(150,92,56,0.2)'],
};

/** Its widest part, and what stays free around it. */
const ROOM = 82;
const MARGIN = 8;

type BodyCanvasProps = {
  width: number;
  height: number;
  dark: boolean;
  /** The colour of the light around the body, which breathes. */
  aura: string | SharedValue<string>;
  /** Drawn on the body only, and over everything; both in the figure's units. */
  inside?: ReactNode;
  outside?: ReactNode;
};

/** A resting person from the front, as large as fits. */
export function BodyCanvas({ width, height, dark, aura, inside, outside }: BodyCanvasProps) {
  const scale = Math.max(0.1, Math.min((height - 2 * MARGIN) / BODY_H, (width - 2 * MARGIN) / ROOM));
  const place = [{ translateX: width / 2 - 50 * scale }, { translateY: (height - BODY_H * scale) / 2 }, { scale }];
  const mode = dark ? 'dark' : 'light';
  const figure = useFigure(mode);
  const breath = useSwing(5000);
  const shine = useDerivedValue(() => 0.22 + 0.2 * breath.value);
  const shown = useSharedValue(0);
  useEffect(() => {
    if (figure) shown.value = withTiming(1, { duration: DUR.enter, reduceMotion: ReduceMotion.Never });
  }, [figure, shown]);
  return (
    <Canvas style={{ width, height, pointerEvents: 'none' }}>
      {figure && (
        <Group transform={place} opacity={shown}>
          <Image image={figure.aura} {...AURA} fit="fill" opacity={shine} sampling={SMOOTH}>
            <BlendColor color={aura} mode="srcIn" />
          </Image>
          <Image image={figure.body} {...BODY} fit="fill" sampling={SMOOTH} />
          <Group clip={bodyPath}>{inside}</Group>
          <Path path={bodyPath} style="stroke" strokeWidth={1.3 / scale}>
            <LinearGradient start={vec(20, 0)} end={vec(80, BODY_H)} colors={RIM[mode]} />
          </Path>
          {outside}
        </Group>
      )}
    </Canvas>
  );
}

type Figure = { mode: 'dark' | 'light'; body: SkImage; aura: SkImage };

function useFigure(mode: Figure['mode']) {
  const [loaded, setLoaded] = useState<Figure>();
  useEffect(() => {
    let wanted = true;
    const loading = Promise.all([loadImage(artPictures[`body-${mode}`]), loadImage(artPictures['body-aura'])]);
    loading.then(
      ([body, aura]) => wanted && setLoaded({ mode, body, aura }),
      (error) =>
        setLoaded(() => {
          throw error; // the screen's boundary offers to try again
        }),
    );
    return () => {
      wanted = false;
      loading.then(([body, aura]) => scheduleOnUI(free, body, aura)).catch(() => {});
    };
  }, [mode]);
  return loaded?.mode === mode ? loaded : undefined;
}

function free(body: SkImage, aura: SkImage) {
  'worklet';
  body.dispose();
  aura.dispose();
}
