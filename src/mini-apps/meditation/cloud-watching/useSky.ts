import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics, playSound, useAmbient, useArea, useInterval, useJournal, usePersistentState, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import { SHARP } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { useFlow } from '../scenes/flow';
import { paintLines, wrapText } from '../scenes/lines';
import { drawScene, freeSky, paintDay, paintDusk, type SkyArt } from './art';
import {
  type CloudSpec,
  cloudAt,
  freeWords,
  giveThought,
  middleCloud,
  newCloud,
  openingSky,
  SKY,
  type Sky,
  type SkyMode,
  tidy,
} from './sky';
import { type Wind, WINDS } from './words';

type CloudPrefs = { v: 1; mode: SkyMode; wind: Wind; sound: boolean; released: number };

const FIRST: CloudPrefs = { v: 1, mode: 'day', wind: 'breeze', sound: true, released: 0 };

export const useCloudPrefs = () => usePersistentState('cloud-watching', FIRST);

const SOUNDS = ['whoosh', 'sparkle', 'tap'];
const FONT_SIZE = 17;
const MESSAGE_MS = 2600;
const ALWAYS = { reduceMotion: ReduceMotion.Never };

const step = (sky: Sky, dt: number) => {
  'worklet';
  sky.seconds += dt;
};

/** The sky and the thoughts that are given to it. A thought stands only in `text`, and then only as a picture on its cloud. */
export function useSky() {
  const [{ mode, wind, sound }, save] = useCloudPrefs();
  const dusk = mode === 'dusk';
  const rate = WINDS.find(({ value }) => value === wind)?.rate ?? 1;
  const area = useArea();
  const seen = area.width > 0;
  const [text, setText] = useState('');
  const [message, say] = useMessage();
  const [visit, setVisit] = useState(0);
  const letters = useLetters('Fraunces_400Regular_Italic', FONT_SIZE);
  const thought = text.trim();

  const speed = useSharedValue(rate);
  useEffect(() => {
    speed.value = withTiming(rate, { duration: 1500, ...ALWAYS });
  }, [speed, rate]);
  const hope = useSharedValue(0);
  useEffect(() => {
    hope.value = withTiming(thought ? 1 : 0, { duration: 500, ...ALWAYS });
  }, [hope, thought]);
}
