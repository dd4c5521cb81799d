import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { haptics, playSound, useAmbient, useAppTheme, useJournal, useSounds } from '@/kit';
import { useLetters } from '@/kit/canvas/letters';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useTimers } from '@/kit/time/timers';
import { screenChanges } from '@/kit/touch/secondTap';
import { freeWords, NO_WORDS, paintWords, WRITING } from '../balloon/balloon';
import { BALLOONS } from '../balloon/skies';
import { rnd } from '../chance';
import { useBriefly } from '../useBriefly';
import { drawFloat, freeScene, paintScene } from './art';
import { AWAY_SECONDS, type Float, holdNear, newBalloon, newFloat, release, stepFloat, tie } from './float';
import { skyAt } from './words';

/** The words stand on the tag as the user writes them in `write`, and as a part of the picture after that. */
export type Stage = 'write' | 'hold' | 'fly' | 'gone';

const SOUNDS = ['rustle', 'swoosh'];
const RESULT_MS = 2600;
/** How long the first words of the flight stay in the sky. */
const FAREWELL_MS = 6000;
export const METHOD = 'thought-balloon';

/** How a thought is tied to a balloon and leaves. Its words stand only here, and only until they are out of sight. */
export function useFloat() {
  const sky = useSky();
  const [stage, setStage] = useState<Stage>('write');
  const [text, setText] = useState('');
  const [inked, setInked] = useState(false);
  const [told, setTold] = useState(false);
  const [farewell, sayFarewell] = useBriefly<string>(FAREWELL_MS);
  const timers = useTimers();
  const [first] = useState(() => Math.floor(BALLOONS.length * rnd()));
  const balloon = useRef(first);

  const letters = useLetters('Manrope_500Medium', WRITING.size);
  const scene = useArt(
    useCallback((area: PlayArea) => paintScene(sky, area), [sky]),
    freeScene,
  );
  const thought = inked && letters ? text : undefined;
  const words = useArt(
    useCallback(() => (thought === undefined || !letters ? NO_WORDS : paintWords(letters, thought)), [letters, thought]),
    freeWords,
  );
  const written = !!words?.lines.length;
  const art = useMemo(() => scene && { ...scene, words: words ?? NO_WORDS }, [scene, words]);

  const onEvent = ({ balloon: number }: Float['events'][number]) => {
    if (number !== balloon.current) return;
    setStage('gone');
    setText('');
    setInked(false);
    timers.after(RESULT_MS, () => setTold(true));
  };
  const { change, picture } = useScene(
    useCallback(() => newFloat(first), [first]),
    stepFloat,
    drawFloat,
    { art, onEvent },
  );

  // It leaves the hand as soon as the words are on it.
  useEffect(() => {
    if (stage === 'hold' && written) change(tie, true);
  }, [stage, written, change]);

  useSounds(SOUNDS);
  useAmbient(stage === 'write' ? null : 'wind', 0.25);

  const restart = () => {
    timers.clear();
    screenChanges();
    setTold(false);
    setText('');
    setInked(false);
    setStage('write');
    change(newBalloon, ++balloon.current);
  };
  return {
    sky,
    stage,
    text,
    setText,
    letters,
    /** Whether the words are in the picture. */
    written,
    picture: art && picture,
    farewell: farewell?.value,
    told,
    closeTold: () => setTold(false),
    holdNear: useCallback((near: Float['near']) => change(holdNear, near), [change]),
    ready() {
      if (!text.trim()) return;
      timers.clear();
      Keyboard.dismiss();
      screenChanges();
      playSound('rustle', { volume: 0.4 });
      setInked(true);
      setStage('hold');
    },
    edit() {
      screenChanges();
      setStage('write');
      change(tie, false);
      timers.after(1000 * AWAY_SECONDS, () => setInked(false));
    },
    letGo() {
      screenChanges();
      setStage('fly');
      sayFarewell('There it goes…');
      change(release);
      useJournal.getState().addReleased(METHOD);
      playSound('swoosh', { volume: 0.35, rate: 0.8 });
      haptics.soft();
    },
    restart,
  };
}

export type FloatState = ReturnType<typeof useFloat>;

/** That of the hour in which the screen was opened. */
function useSky() {
  const dark = useAppTheme().mode === 'dark';
  const [hour] = useState(() => new Date().getHours());
  return skyAt(hour, dark);
}
