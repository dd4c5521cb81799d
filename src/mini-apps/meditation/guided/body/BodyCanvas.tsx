import { BlendColor, Canvas, Group, Image, LinearGradient, Path, type SkImage, vec } from '@shopify/react-native-skia';
import { type ReactNode, useEffect, useState } from 'react';
import { ReduceMotion, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { DUR } from '@/kit';
import { loadImage } from '@/kit/canvas/paint';
import { freeReplaced } from '@/kit/canvas/pictures';
import { SMOOTH } from '@/kit/canvas/still';
import { useSwing } from '../swing';
import { closeHands, pathOf } from './fists';
import { OUTLINE } from './outline';
import { AURA, BODY, HEADROOM } from './pictures';
import { BODY_H } from './regions';

/** The figure's outlines, in its units. */
const OPEN = pathOf(OUTLINE);
const CLOSED = closeHands(OPEN);

const RIM = {
  dark: ['rgba(255,232,206,0.42)', 'rgba(255,226,196,0.2)', 'rgba(255,255,255,0.06)'],
  light: ['rgba(150,92,56,0.4)', 'rgba(150,92,56,0.3)', 'rgba(150,92,56,0.2)'],
};

/** Its widest part, and what stays free around it. */
const ROOM = 82;
const MARGIN = 8;
/** The light around the feet goes on behind the words. */
const BELOW = 90;

type BodyCanvasProps = {
  width: number;
  height: number;
  dark: boolean;
  /** The colour of the light around the body, which breathes. */
  aura: string | SharedValue<string>;
  /** Closes the hands: from 0 to 1. */
  fists?: SharedValue<number>;
  /** Drawn behind the body, on the body only, and over everything; all in the figure's units. */
  behind?: ReactNode;
  inside?: ReactNode;
  outside?: ReactNode;
};

/** A resting person from the front, as large as fits. */
export function BodyCanvas({ width, height, dark, aura, fists, behind, inside, outside }: BodyCanvasProps) {
  const scale = Math.max(0.1, Math.min((height - MARGIN) / (HEADROOM + BODY_H), (width - 2 * MARGIN) / ROOM));
  const top = (height - MARGIN - (HEADROOM + BODY_H) * scale) / 2 + HEADROOM * scale;
  const place = [{ translateX: width / 2 - 50 * scale }, { translateY: top }, { scale }];
  const figure = useFigure(dark ? 'dark' : 'light', !!fists);
  const breath = useSwing(5000);
  const shine = useDerivedValue(() => 0.22 + 0.2 * breath.value);
  // One of the two always stands whole: through two half-seen people the landscape would show.
  const openHands = useDerivedValue(() => Math.min(1, 2 - 2 * (fists?.value ?? 0)));
  const closedHands = useDerivedValue(() => Math.min(1, 2 * (fists?.value ?? 0)));
  const outline = useDerivedValue(() => ((fists?.value ?? 0) > 0.5 ? CLOSED : OPEN));
  const shown = useSharedValue(0);
  useEffect(() => {
    if (figure) shown.value = withTiming(1, { duration: DUR.enter, reduceMotion: ReduceMotion.Never });
  }, [figure, shown]);
  return (
    <Canvas style={{ width, height: height + BELOW, marginBottom: -BELOW, pointerEvents: 'none' }}>
      {figure && (
        <Group transform={place} opacity={shown}>
          <Image image={figure.aura} {...AURA} fit="fill" opacity={shine} sampling={SMOOTH}>
            <BlendColor color={aura} mode="srcIn" />
          </Image>
          {behind}
          <Image image={figure.body} {...BODY} fit="fill" opacity={openHands} sampling={SMOOTH} />
          {figure.fists && <Image image={figure.fists} {...BODY} fit="fill" opacity={closedHands} sampling={SMOOTH} />}
          <Group clip={outline}>{inside}</Group>
          <Path path={outline} style="stroke" strokeWidth={1.3 / scale}>
            <LinearGradient start={vec(20, 0)} end={vec(80, BODY_H)} colors={RIM[figure.mode]} />
          </Path>
          {outside}
        </Group>
      )}
    </Canvas>
  );
}

type Figure = { mode: 'dark' | 'light'; images: SkImage[]; body: SkImage; aura: SkImage; fists?: SkImage };

/** The old figure stays until the new one is there: a canvas that is left empty goes on drawing what it had. */
function useFigure(mode: Figure['mode'], withFists: boolean) {
  const [figure, setFigure] = useState<Figure>();
  useEffect(() => {
    let wanted = true;
    const pictures = [artPictures[`body-${mode}`], artPictures['body-aura'], ...(withFists ? [artPictures[`body-fists-${mode}`]] : [])];
    Promise.all(pictures.map(loadImage)).then(
      (images) => {
        const [body, aura, fists] = images;
        if (wanted) setFigure({ mode, images, body, aura, fists });
        else freeReplaced(images);
      },
      (error) =>
        setFigure(() => {
          throw error; // the screen's boundary offers to try again
        }),
    );
    return () => {
      wanted = false;
    };
  }, [mode, withFists]);
  useEffect(() => () => void (figure && freeReplaced(figure.images)), [figure]);
  return figure;
}
