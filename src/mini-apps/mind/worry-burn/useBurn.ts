/*
 * Takes one worry from writing to ash: a stage value goes from write to burn to done, while a
 * canvas scene plays out the paper and reports back through events. `ready` lays a seeded sheet
 * and enters the burn stage; the events then mark it lit or held, count the percentage and end it.
 * `edit` and `restart` lay a fresh sheet and go back to writing. A burn number, raised with each
 * sheet, ties the events to the stage, and both the painted page and the fire's sounds follow from
 * that stage.
 */
import { useIsFocused } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { haptics, playSound, useAmbient, useInterval, useJournal, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useTimers } from '@/kit/time/timers';
import { screenChanges } from '@/kit/touch/secondTap';
import { useFontScale } from '@/platform/fontScale';
import { rnd } from '../chance';
import { drawBurn, freePage, NO_PAGE, paintPage } from './art';
import { type BurnEvent, layPaper, lightMiddle, newBurn, stepBurn } from './burn';
import { SOUNDS } from './data';
import { PITCH } from './sheet';

export type Stage =
  | { at: 'write' }
  /** `pct` of the paper is gone, in steps of five. */
  | { at: 'burn'; seed: number; lit: boolean; held: boolean; pct: number }
  /** The last flakes have `settled`. */
  | { at: 'done'; settled: boolean };

const RESULT_MS = 2600;

/** How a worry is written and burned. Its words stand only here, and only until the paper is gone. */
export function useBurn() {
  const [stage, setStage] = useState<Stage>({ at: 'write' });
  const [text, setText] = useState('');
  const [letGo, setLetGo] = useState(false);
  const timers = useTimers();
  /** Counts the burns: what an old one still reports is passed over. */
  const burn = useRef(0);

  const burning = stage.at === 'burn' ? stage : undefined;
  const page = usePage(burning && { text, seed: burning.seed });

  const onLit = () => {
    // Only a burn can be lit. In another stage the old value is returned as it is, so no stray
    // `lit` ends up there.
    setStage((now) => (now.at === 'burn' ? { ...now, lit: true } : now));
    playSound('flame', { volume: 0.7 });
    playSound('sizzle', { volume: 0.35 });
    haptics.medium();
  };
  const onHold = (held: boolean) => {
    setStage((now) => (now.at === 'burn' ? { ...now, held } : now));
    if (held) haptics.soft();
  };
  const setPct = (pct: number) => setStage((now) => (now.at === 'burn' ? { ...now, pct } : now));
  // The words are dropped here, and the journal is told only the kind of release, not the text.
  const onDone = () => {
    setStage({ at: 'done', settled: false });
    setText('');
    useJournal.getState().addReleased('burn');
    playSound('wind-gust', { volume: 0.35 });
    haptics.success();
    timers.after(RESULT_MS, () => setLetGo(true));
  };
  const onEvent = ({ burn: number, what, percent }: BurnEvent) => {
    if (number !== burn.current) return;
    if (what === 'lit') onLit();
    if (what === 'held' || what === 'lifted') onHold(what === 'held');
    if (what === 'burned') setPct(percent);
    if (what === 'gone') onDone();
    if (what === 'settled') setStage({ at: 'done', settled: true });
  };

  // The scene must run on after the paper is gone, until its last flakes have settled. It rests
  // only before the burn and after that.
  const paused = stage.at === 'write' || (stage.at === 'done' && stage.settled);
  const { world, change, picture } = useScene(newBurn, stepBurn, drawBurn, { art: page ?? NO_PAGE, paused, onEvent });
  useFireSounds(stage);

  const write = () => {
    screenChanges();
    change(layPaper, ++burn.current);
    setStage({ at: 'write' });
  };
  return {
    stage,
    text,
    setText,
    letGo,
    closeLetGo: () => setLetGo(false),
    world,
    picture,
    /** The paper can be seen in the picture. */
    laid: !!page?.written,
    ready() {
      if (!text.trim()) return;
      Keyboard.dismiss();
      screenChanges();
      playSound('rustle', { volume: 0.5 });
      // One seed goes both to the simulated paper and, through the stage, to the painted page, so
      // the two belong to the same sheet.
      const seed = 40 * rnd();
      change(layPaper, ++burn.current, seed);
      setStage({ at: 'burn', seed, lit: false, held: false, pct: 0 });
    },
    edit: write,
    restart() {
      // The timer set in `onDone` may still be waiting; left alone, it would set `letGo` during
      // the next worry.
      timers.clear();
      setLetGo(false);
      setText('');
      write();
    },
    lightMiddle: () => change(lightMiddle),
  };
}

export type BurnState = ReturnType<typeof useBurn>;

/** What is written, on the paper that will burn. */
function usePage(writing?: { text: string; seed: number }) {
  const scale = useFontScale();
  const letters = useLetters('Fraunces_400Regular_Italic', 20 * scale);
  const { text, seed = 0 } = writing ?? {};
  // Undefined text means that nothing burns and gives the empty page. A new seed alone makes a new
  // painter, even for the same words.
  const paint = useCallback(
    async (area: PlayArea, pixelRatio: number) =>
      text === undefined ? NO_PAGE : paintPage({ text, seed, pitch: PITCH * scale, letters }, area, pixelRatio),
    [text, seed, scale, letters],
  );
  return useArt(paint, freePage);
}

function useFireSounds(stage: Stage) {
  const focused = useIsFocused();
  const fire = stage.at === 'burn' && stage.lit ? stage : undefined;
  useSounds(SOUNDS);
  useAmbient(fire || stage.at === 'done' ? 'fire' : null, !fire ? 0.15 : fire.held ? 0.85 : 0.4);
  useInterval(
    () => {
      // A crack comes in 55 of 100 ticks: about every 1.2 seconds while the fire burns by itself
      // (650 / 0.55), and about every 0.55 seconds while it is held.
      if (rnd() < 0.55) playSound('crack', { volume: 0.12 + 0.22 * rnd(), rate: 0.8 + 0.6 * rnd() });
    },
    fire && focused ? (fire.held ? 300 : 650) : null,
  );
}
