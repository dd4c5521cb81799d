/*
 * Runs the cloud scene and its controls: it gives the scene a step and a draw function, sends in a
 * new cloud every second, and turns taps and typed words into thoughts on clouds. The saved
 * settings choose light, wind and ambient sound, and reach the drawing through shared values that
 * glide to their targets. A thought is React state while it is typed; once placed, it is handed to
 * the scene as a painted picture and the field is emptied. The art for the current light loads
 * first and the other follows.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { Keyboard } from 'react-native';
import { ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics, playSound, useAmbient, useArea, useInterval, useJournal, usePersistentState, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import { SHARP } from '@/kit/canvas/still';
import { evenLines, paintLines } from '@/kit/canvas/written';
import type { PlayArea } from '@/kit/frame/area';
import { useHeadroom } from '@/kit/frame/insets';
import { offeredBy, oneOf } from '@/kit/memory/likeness';
import { counted } from '@/kit/numbers/counted';
import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { useFlow } from '../scenes/flow';
import { type BothSkies, drawSkies, freeSky, paintDay, paintDusk } from './art';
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
import { WINDS, type Wind } from './words';

type CloudPrefs = { v: 1; mode: SkyMode; wind: Wind; sound: boolean; released: number };

const FIRST: CloudPrefs = { v: 1, mode: 'day', wind: 'breeze', sound: true, released: 0 };

const USABLE = { mode: oneOf(['day', 'dusk']), wind: offeredBy(WINDS) };

export const useCloudPrefs = () => usePersistentState('cloud-watching', FIRST, USABLE);

const SOUNDS = ['whoosh', 'sparkle', 'tap'];
const FONT_SIZE = 17;
const MESSAGE_MS = 2600;

/** The sky and the thoughts that are given to it. A thought stands only in `text`, and then only as a picture on its cloud. */
export function useSky() {
  const [{ mode, wind, sound }, save] = useCloudPrefs();
  const dusk = mode === 'dusk';
  const area = useArea();
  const seen = area.width > 0;
  const headroom = useHeadroom();
  const [text, setText] = useState('');
  const [message, setMessage] = useState<string>();
  const [visit, setVisit] = useState(0);
  const timers = useTimers();
  const letters = useLetters('Fraunces_400Regular_Italic', FONT_SIZE);
  const thought = text.trim();

  const art = useSkies(dusk);
  const night = useGlide(dusk ? 1 : 0, 450);
  // Changing from breeze to windy moves the rate from 1 to 1.9 over 1500 ms instead of in one
  // jump. A wind that is not in WINDS counts as 1.
  const rate = useGlide(WINDS.find(({ value }) => value === wind)?.rate ?? 1, 1500);
  const hope = useGlide(thought ? 1 : 0, 500);
  const time = useFlow(rate);
  // Two clocks: seconds adds up the plain frame time, while time is taken from the flow that the
  // wind rate feeds.
  const step = useCallback(
    (sky: Sky, dt: number) => {
      'worklet';
      sky.seconds += dt;
      sky.time = time.value;
    },
    [time],
  );
  const draw = useCallback(
    (canvas: SkCanvas, sky: Sky, size: PlayArea, painted: BothSkies) => {
      'worklet';
      // The restore undoes the shift by headroom, so it cannot add up from one frame to the next.
      canvas.save();
      canvas.translate(0, headroom);
      drawSkies(canvas, sky, size, hope.value, painted, night.value);
      canvas.restore();
    },
    [hope, night, headroom],
  );
  // One event counts as one released thought in three places: the visit, which starts at 0 on each
  // mount and feeds the note, the saved total, and the journal.
  const onEvent = () => {
    setVisit((n) => n + 1);
    save((now) => ({ ...now, released: now.released + 1 }));
    useJournal.getState().addReleased('cloud-watching');
  };
  // On a slow phone a thought takes no longer to go.
  const { world, change, picture } = useScene(openingSky, step, draw, { art, onEvent, longestStep: 0.1 });
  useEffect(() => () => change(freeWords), [change]);
  // The random draws are made here and passed to tidy as plain values; the third argument is true
  // in about one tick out of ten. Before the area has a width there is no interval.
  useInterval(() => change(tidy, newCloud(Math.random, area), Math.random() < 0.1, area.width), seen ? 1000 : null);

  useSounds(SOUNDS);
  useAmbient(seen && sound ? (dusk ? 'night-crickets' : 'forest-birds') : null, 0.22);

  const say = (words: string) => {
    // Without this, the timer of an earlier message would remove the new one too soon: a message
    // set 2000 ms after another would vanish after 600 ms.
    timers.clear();
    setMessage(words);
    timers.after(MESSAGE_MS, () => setMessage(undefined));
  };

  const placeOn = ({ seed, w }: CloudSpec) => {
    // Until the letters are loaded nothing is placed, and the words stay in the field.
    if (!letters) return;
    // The line width follows the cloud within limits: a w of 200 gives 160, 100 is raised to 130,
    // and 300 is lowered to 170.
    const lines = evenLines(letters, thought, clamp(0.8 * w, 130, 170));
    change(
      giveThought,
      seed,
      paintLines(letters, lines, { size: FONT_SIZE, leading: 1.2, ink: SKY[dusk ? 'dusk' : 'day'].ink, detail: 1.2 * SHARP }),
    );
    setText('');
    Keyboard.dismiss();
    playSound('sparkle', { volume: 0.35 });
    haptics.soft();
  };

  return {
    picture: art && picture,
    dusk,
    text,
    setText,
    note: noteOf(message, thought, visit),
    tapAt(x: number, y: number) {
      const cloud = cloudAt(world.value, x, y);
      if (!cloud) return;
      // This comes before the look at the typed thought, so a cloud that has one never gets a
      // second, and the typed words are kept.
      if (cloud.placedAt !== undefined) return say('That cloud is already carrying a thought');
      if (thought) return placeOn(cloud);
      haptics.selection();
      playSound('tap', { volume: 0.25 });
      say('Write a thought below, then tap a cloud');
    },
    submit() {
      const cloud = middleCloud(world.value, area.width);
      if (cloud) placeOn(cloud);
      else say('Wait for the next cloud to drift in');
    },
    switchLight() {
      playSound('whoosh', { volume: 0.3 });
      save((now) => ({ ...now, mode: now.mode === 'day' ? 'dusk' : 'day' }));
    },
  };
}

/**
 * It never settles, so useArt can be called on every render, as hooks must be, while that sky is
 * not wanted yet.
 */
const notYet = () => new Promise<never>(() => {});

/** The sky that somebody looks at, and then the other one too, so that it is there when they want it. */
function useSkies(dusk: boolean): BothSkies | undefined {
  const [opened, setOpened] = useState(false);
  const day = useArt(opened || !dusk ? paintDay : notYet, freeSky);
  const evening = useArt(opened || dusk ? paintDusk : notYet, freeSky);
  // Only the current light counts. After a switch to a sky that is not painted yet the result is
  // undefined again, and useSky gives out no picture until it arrives.
  const ready = !!(dusk ? evening : day);
  // Setting state while rendering is fine here because the guard lets it happen once. Starting at
  // dusk, paintDusk loads alone; when it is there, opened turns true and paintDay begins.
  if (ready && !opened) setOpened(true);
  return useMemo(() => (ready ? { day, evening } : undefined), [ready, day, evening]);
}

/** What stands above the clouds. An answer to a tap may interrupt the rest. */
export type Note = { text: string; answer?: boolean };

/**
 * The order is the priority: an answer hides the hint, and the hint hides the count. With none of
 * them there is no note.
 */
function noteOf(answer: string | undefined, thought: string, visit: number): Note | undefined {
  if (answer) return { text: answer, answer: true };
  if (thought) return { text: 'Now tap a cloud to give it your thought' };
  if (visit > 0) return { text: `${counted(visit, 'thought has', 'thoughts have')} drifted away` };
}

/** A value that follows another in so many milliseconds. */
function useGlide(to: number, duration: number) {
  // It starts at its target, so the first render shows no glide; only later changes of the target
  // do.
  const value = useSharedValue(to);
  useEffect(() => {
    // ReduceMotion.Never keeps the glide even when the system asks for less motion; otherwise the
    // value would jump.
    value.value = withTiming(to, { duration, reduceMotion: ReduceMotion.Never });
  }, [value, to, duration]);
  return value;
}
