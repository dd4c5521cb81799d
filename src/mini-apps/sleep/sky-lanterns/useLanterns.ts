import { useEffect, useMemo, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { haptics, playNote, playSound, randInt, randRange, useArea, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { hash01 } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { drawLanterns, freeLanterns, paintLanterns } from './art';
import { wishOf } from './data';
import {
  FEW_LANTERNS,
  freeWords,
  LANTERN_COUNT,
  type LanternEvent,
  MAX_OWN,
  makeField,
  makeLayout,
  readAt,
  release,
  show,
  stepField,
  stopReading,
} from './sim';
import { SILENT, useSaved, withWish } from './wishes';
import { HAND, writeOnPaper } from './writing';

const SOUNDS = ['flame', 'whoosh', 'select'];
const CAPTION_MS = 7000;
const DOUBLE_TAP_MS = 500;

/** What is said over the sky; `n` grows, so that the same words come anew. */
export type Rising = { text: string; n: number };
export type Reading = { text: string; mine: boolean; n: number };

const openField = ({ width, height }: PlayArea) => makeField(width, makeLayout(width, height).hz);

/** The sky, the lanterns that somebody adds to it, and the one that is being read. */
export function useLanterns(asleep: boolean) {
  const area = useArea();
  const [{ density }, save] = useSaved();
  const letters = useLetters('Manrope_600SemiBold', HAND);
  const timers = useTimers();
  useSounds(SOUNDS);

  const [rising, setRising] = useState<Rising>();
  const [reading, setReading] = useState<Reading>();
  const [seenAt, setSeenAt] = useState(Date.now);
  const visit = useRef({ releases: 0, releasedAt: 0, aloft: 0, texts: new Map<number, string>() }).current;

  const read = (text: string, mine: boolean) => setReading((last) => ({ text, mine, n: (last?.n ?? 0) + 1 }));
  const answer = (event: LanternEvent) => {
    if (event.what === 'lift') {
      playSound('whoosh', { volume: 0.18 });
      playNote('harp', randInt(Math.random, 7, 10), { volume: 0.35 });
      haptics.soft();
    } else if (event.what === 'gone') {
      visit.aloft--;
      if (visit.aloft === 0) setRising(undefined);
    } else if (event.what === 'leave') {
      setReading(undefined);
    } else if ('mine' in event) {
      playSound('select', { volume: 0.4 });
      read(visit.texts.get(event.mine) || SILENT, true);
    } else {
      playNote('chime', Math.floor(8 * hash01(event.other)), { volume: 0.25 });
      haptics.selection();
      read(wishOf(event.other), false);
    }
  };

  const art = useArt(paintLanterns, freeLanterns);
  const { world, change, picture } = useScene(openField, stepField, drawLanterns, { art, paused: asleep, onEvent: answer });
  useEffect(() => change(show, density === 'many' ? LANTERN_COUNT : FEW_LANTERNS), [change, density]);
  useEffect(() => () => change(freeWords), [change]);

  /** Tells whether there was room for it. */
  const releaseWish = (typed: string) => {
    if (visit.aloft >= MAX_OWN) {
      haptics.warning();
      return false;
    }
    const text = typed.trim();
    const now = performance.now();
    if (!text && now - visit.releasedAt < DOUBLE_TAP_MS) return false; // a double tap is one wish, not a silent one after it
    visit.releasedAt = now;
    Keyboard.dismiss();
    playSound('flame', { volume: 0.45 });
    haptics.medium();

    visit.releases++;
    visit.aloft++;
    const key = visit.releases;
    visit.texts.set(key, text);
    const x = area.width / 2 + randRange(Math.random, -30, 30);
    change(release, area, x, randRange(Math.random, 0, 6.28), key, letters && writeOnPaper(letters, text));
    const at = Date.now();
    save((saved) => withWish(saved, { id: `${at.toString(36)}${key}`, text, at }));
    setSeenAt(at);
    setRising({ text, n: key });
    timers.after(CAPTION_MS, () => setRising((now) => (now?.n === key ? undefined : now)));
    return true;
  };

  const tap = useMemo(() => Gesture.Tap().onEnd(({ x, y }) => readAt(world.value, x, y, area)), [world, area]);
  return { picture: art && picture, tap, rising, reading, seenAt, releaseWish, closeReading: () => change(stopReading) };
}
