import { Picture, type SkCanvas } from '@shopify/react-native-skia';
import { memo, useCallback, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { DUR, fadeIn } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, usePicture } from '@/kit/canvas/scene';
import { useLargeText } from '@/kit/controls/T';
import { drawStage, freeStage, guideOf, type Moment, paintStage, type Task } from './art';
import { raised } from './stage';

type EyeStageProps = Task & {
  /** Seconds into the task. */
  clk: SharedValue<number>;
  /** How far the task has faded in, from 0 to 1. */
  fade: SharedValue<number>;
  /** How dark the last task has left the stage. */
  dusk: SharedValue<number>;
};

/** A lake at night, with the light that the eyes follow. The words around it change five times a second; the stage must not. */
export const EyeStage = memo(function EyeStage({ kind, period, dur, clk, fade, dusk }: EyeStageProps) {
  const painted = useArt(paintStage, freeStage);
  const large = useLargeText();
  const art = useMemo(() => (painted && large ? { ...painted, stage: raised(painted.stage) } : painted), [painted, large]);
  const task = useMemo(() => ({ kind, period, dur }), [kind, period, dur]);
  const guide = useMemo(() => art && guideOf(task, art.stage), [art, task]);
  const draw = useCallback(
    (canvas: SkCanvas, moment: Moment) => {
      'worklet';
      if (art) drawStage(canvas, art, task, guide, moment);
    },
    [art, task, guide],
  );
  const moment = useDerivedValue((): Moment => ({ seconds: clk.value, fade: fade.value, dusk: dusk.value }));
  const picture = usePicture(moment, draw);
  return (
    art && (
      <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
        <Backdrop>
          <Picture picture={picture} />
        </Backdrop>
      </Animated.View>
    )
  );
});
