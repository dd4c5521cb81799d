/*
 * Runs the jar screen: what is written on the slips, their folding into stars one by one, and the
 * notes that come back out. Slips go from the saved draft into a queue, and each enters the
 * journal only when its star lands. A single phase decides what may happen, and it is held both as
 * state for rendering and in a ref for timers and quick taps. `startFold` works only while writing
 * and `shakeJar` only at the open jar, so calls at any other time do nothing.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics, playSound, useJournal, usePersistentState } from '@/kit';
import type { GratitudeEntry } from '@/kit/memory/journal';
import { orElse, placeOf } from '@/kit/memory/likeness';
import { useTimers } from '@/kit/time/timers';
import { screenChanges } from '@/kit/touch/secondTap';
import { onShake } from '@/kit/touch/shake';
import { rnd } from '../chance';
import { colourOf } from './data';
import { FoldQueue, Picker, type Slip } from './queue';
import { useStars } from './useStars';
import { PROMPTS } from './words';

type Saved = { v: 1; draft: string[]; prompt: number };
/**
 * Also fixes the number of slips: `textsOn` goes through these three places, so a stored draft
 * that is shorter is filled up and a longer one is cut.
 */
const BLANK: Saved = { v: 1, draft: ['', '', ''], prompt: 0 };
const USABLE = { draft: orElse('', () => ''), prompt: placeOf(PROMPTS.length) };

export type Phase =
  | { at: 'jar' }
  | { at: 'reading'; note: GratitudeEntry }
  | { at: 'writing' }
  /** Between two slips there is no text. */
  | { at: 'folding'; text?: string }
  | { at: 'folded'; count: number; total: number };

/**
 * The names given to `playSound` in this module.
 */
export const SOUNDS = ['rustle', 'swoosh', 'sparkle', 'whoosh', 'click-soft', 'pop-soft', 'chime', 'shuffle', 'card-flip'];

/** Until the jar is back in view. */
const BEFORE_FOLD_MS = 550;
/**
 * The fold is over at 1700, 50 before the flight begins. The flight ends at 1750 + 700 = 2450, 30
 * before the landing. A change to either length has to keep this order in `AT_MS`.
 */
const FOLD_MS = 1700;
const FLIGHT_MS = 700;
/** Moments of one folding, from its start. */
const AT_MS = { narrow: 650, star: 1450, flight: 1750, landing: 2480 };
/**
 * A slip takes 2480 + 380 = 2860 in all, so three slips are done 550 + 3 × 2860 = 9130 after the
 * press.
 */
const BETWEEN_MS = 380;

/** The stars tumble before a note is read. */
const TUMBLE_MS = 750;
const TOAST_MS = 2600;

/** What stands on the three slips, whatever was stored. */
const textsOn = ({ draft }: Saved) => BLANK.draft.map((blank, place) => draft[place] ?? blank);

/**
 * Blank slips drop out, but the others remember their place: `[' a ', '  ', 'b']` gives `a` at 0
 * and `b` at 2, so that the right slip is emptied later.
 */
export const filled = (draft: readonly string[]) =>
  draft.flatMap((text, place): Slip[] => (text.trim() ? [{ place, text: text.trim() }] : []));

/** Everything that happens around the jar. `seen` is false while the screen is only measured. */
export function useJar(seen: boolean) {
  const notes = useJournal((s) => s.gratitude);
  const [saved, save] = usePersistentState('gratitude-jar', BLANK, USABLE);
  const draft = textsOn(saved);
  const { sim, land, shake } = useStars(seen ? notes : undefined);
  const [phase, setPhase] = useState<Phase>({ at: 'jar' });
  const [now, setNow] = useState(Date.now);
  const [emptyTold, tellEmpty] = useState(false);
  const foldP = useSharedValue(0);
  const flyP = useSharedValue(0);
  const timers = useTimers();
  const [{ queue, picker }] = useState(() => ({ queue: new FoldQueue(), picker: new Picker() }));
  /** Timers look here: what they were given may have changed since. */
  const newest = useRef(phase);
  // True from a shake until its note is due, so that shaking on does not bring a second one.
  const noteComes = useRef(false);
  /** All notes are shown in a list: none comes out of the jar below it. */
  const [listed, setListed] = useState(false);
  const covered = useRef(false);

  // The ref is set at once and the state with the next render; a second tap before that render
  // already meets the new phase.
  const show = (next: Phase) => {
    newest.current = next;
    setPhase(next);
  };

  const write = useCallback(
    (place: number, text: string) => save((s) => ({ ...s, draft: textsOn(s).map((other, i) => (i === place ? text : other)) })),
    [save],
  );

  /** Its text stays on the slip until the journal has it: the system may end the app while the star still folds. */
  const keep = useCallback(
    ({ place, text }: Slip) => {
      // The journal comes first, so that there is no moment when the text is in neither place.
      useJournal.getState().addGratitude(text);
      write(place, '');
    },
    [write],
  );
  // On leaving, the slips still in the queue go straight to the journal. The cleanup would also
  // run if `keep` changed, in the middle of a fold, which is why `keep` and `write` are memoised.
  useEffect(() => () => queue.drain().forEach(keep), [queue, keep]);

  const nextFold = () => {
    const slip = queue.next();
    if (!slip) {
      setNow(Date.now());
      show({ at: 'folded', count: queue.total, total: useJournal.getState().gratitude.length });
      return;
    }
    show({ at: 'folding', text: slip.text });
    foldP.value = 0;
    flyP.value = 0;
    foldP.value = withTiming(1, { duration: FOLD_MS, easing: Easing.inOut(Easing.quad) });
    playSound('rustle', { volume: 0.5 });
    timers.after(AT_MS.narrow, () => playSound('swoosh', { volume: 0.35, rate: 1.2 }));
    timers.after(AT_MS.star, () => {
      playSound('sparkle', { volume: 0.45 });
      haptics.soft();
    });
    timers.after(AT_MS.flight, () => {
      flyP.value = withTiming(1, { duration: FLIGHT_MS, easing: Easing.inOut(Easing.cubic) });
      playSound('whoosh', { volume: 0.3, rate: 1.2 });
    });
    timers.after(AT_MS.landing, () => {
      // Must come before `keep`: the star is counted here, so when the journal grows by this note
      // the numbers agree and no second star drops.
      land(colourOf(slip.text));
      queue.landed();
      keep(slip);
      playSound('click-soft', { volume: 0.6, rate: 1.1 + 0.2 * rnd() });
      playSound('pop-soft', { volume: 0.3, rate: 1.3 });
      haptics.light();
      foldP.value = 0;
      flyP.value = 0;
      // Without text, the emptied slip does not show again during the pause.
      show({ at: 'folding' });
      timers.after(BETWEEN_MS, nextFold);
    });
  };

  const startFold = () => {
    const slips = filled(draft);
    if (newest.current.at !== 'writing' || slips.length === 0) return;
    Keyboard.dismiss();
    queue.load(slips);
    // Slips with only spaces are emptied now, while the written ones stay as typed until they
    // land. The prompt moves on for the next visit, from the last back to the first.
    save((s) => ({ ...s, draft: textsOn(s).map((text) => (text.trim() ? text : '')), prompt: (s.prompt + 1) % PROMPTS.length }));
    show({ at: 'folding' });
    timers.after(BEFORE_FOLD_MS, nextFold);
  };

  const shakeJar = () => {
    if (newest.current.at !== 'jar' || covered.current) return;
    shake();
    playSound('shuffle', { volume: 0.45, rate: 0.9 + 0.2 * rnd() });
    playSound('click-soft', { volume: 0.4, rate: 0.8 + 0.3 * rnd() });
    haptics.medium();
    const { gratitude } = useJournal.getState();
    if (gratitude.length === 0) {
      tellEmpty(true);
      timers.after(TOAST_MS, () => tellEmpty(false));
      return;
    }
    // The stars have tumbled and sounded again, but the note already on its way stays the only
    // one.
    if (noteComes.current) return;
    noteComes.current = true;
    const note = gratitude[picker.pick(gratitude.length)];
    timers.after(TUMBLE_MS, () => {
      // Cleared before the check below, so that a note given up because the user went elsewhere
      // does not block later shakes.
      noteComes.current = false;
      if (newest.current.at !== 'jar' || covered.current) return;
      setNow(Date.now());
      show({ at: 'reading', note });
      playSound('card-flip', { volume: 0.5 });
      playSound('chime', { volume: 0.35, rate: 1.1 });
      haptics.soft();
    });
  };
  useShakes(seen, shakeJar);

  /** Back to the jar, and after a moment to another note. */
  const readAfter = (ms: number) => {
    // The phase must be the jar again before the timer ends, or `shakeJar` would refuse. If the
    // user has moved on by then, it does refuse.
    show({ at: 'jar' });
    timers.after(ms, shakeJar);
  };

  return {
    notes,
    draft,
    prompt: PROMPTS[saved.prompt % PROMPTS.length],
    phase,
    now,
    emptyTold,
    sim,
    foldP,
    flyP,
    startFold,
    shakeJar,
    readAfter,
    write,
    listed,
    list(visible: boolean) {
      // The ref is for timers already running, the state for the screen.
      covered.current = visible;
      setListed(visible);
    },
    shuffle: () => save((s) => ({ ...s, prompt: (s.prompt + 1) % PROMPTS.length })),
    /** The second tap of a hurried finger presses nothing of what comes. */
    go(to: 'jar' | 'writing') {
      Keyboard.dismiss();
      screenChanges();
      show({ at: to });
    },
  };
}

export type JarState = ReturnType<typeof useJar>;

/**
 * Listens once for as long as `seen` holds. The ref is renewed after each render, so a shake meets
 * the current `answer` without subscribing again.
 */
function useShakes(seen: boolean, answer: () => void) {
  const newest = useRef(answer);
  useEffect(() => {
    newest.current = answer;
  });
  useEffect(() => (seen ? onShake(() => newest.current()) : undefined), [seen]);
}
