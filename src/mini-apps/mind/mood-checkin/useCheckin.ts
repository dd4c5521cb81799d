import { useState } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { APP_BY_ID, soundsLikeDanger } from '@/catalog';
import { DUR, EASE_OUT, haptics, playNote, playSound, useJournal } from '@/kit';
import { useDraftAbout } from '@/kit/memory/draft';
import type { MoodLevel } from '@/kit/memory/journal';
import { type Suggestion, suggest } from './suggest';

export const STEPS = ['mood', 'feel', 'note', 'done'] as const;
export type Step = (typeof STEPS)[number];

const LEVELS = [1, 2, 3, 4, 5] as const;
export const SOUNDS = ['swoosh', 'pop-soft', 'success', ...LEVELS.map((level) => `kalimba-${2 * level}`)];

/** The face before a mood is chosen. */
export const MIDDLE = 3;

const ring = (level: number, volume: number) => playNote('kalimba', 2 * level, { volume });

/** One check-in, from the first face to what may help. */
export function useCheckin(onStep: (step: Step) => void) {
  const [now, setNow] = useState(Date.now);
  const [step, setStep] = useState<Step>('mood');
  const [mood, setMood] = useState<MoodLevel>();
  const [emotions, setEmotions] = useState<readonly string[]>([]);
  /** The mood for which this check-in's note was begun: it stays with the note when the mood changes. */
  const [notedAs, setNotedAs] = useState<MoodLevel>();
  const [note, keepNote] = useDraftAbout('mood-checkin', String(notedAs ?? mood));
  const setNote = (text: string) => {
    keepNote(text);
    setNotedAs(text ? (notedAs ?? mood) : undefined);
  };
  const [saved, setSaved] = useState<{ mood: MoodLevel; picks: Suggestion[]; danger: boolean }>();
  /** What the big face shows, also between two levels. */
  const face = useSharedValue(MIDDLE);
  /** The level that it was told to show, or passed last. */
  const level = useSharedValue(MIDDLE);

  const show = (next: Step) => {
    setStep(next);
    onStep(next);
  };

  const showFace = (next: number) => {
    level.value = next;
    face.value = withTiming(next, { duration: DUR.enter, easing: EASE_OUT });
  };

  return {
    now,
    step,
    mood,
    emotions,
    note,
    saved,
    face,
    level,
    setNote,

    go(next: Step) {
      playSound('swoosh', { volume: 0.25, rate: 1.1 });
      show(next);
    },

    choose(next: MoodLevel) {
      if (next !== mood) {
        ring(next, 0.55);
        haptics.selection();
      }
      setMood(next);
      showFace(next);
    },

    /** The finger on the big face has come to another level. */
    pass(next: MoodLevel) {
      setMood(next);
      haptics.selection();
      ring(next, 0.35);
    },

    /** The finger has left the big face. */
    settle: setMood,

    toggle(word: string) {
      playSound('pop-soft', { volume: 0.4, rate: 0.95 + (word.length % 5) * 0.03 });
      haptics.light();
      setEmotions((words) => (words.includes(word) ? words.filter((other) => other !== word) : [...words, word]));
    },

    save() {
      if (!mood) return;
      const text = note.trim();
      useJournal.getState().addMood({ mood, emotions: [...emotions], ...(text && { note: text }), source: 'mood-checkin' });
      setNote('');
      const danger = mood === 1 || [...emotions, note].some(soundsLikeDanger);
      setSaved({ mood, picks: suggest(mood, emotions, (id) => id in APP_BY_ID), danger });
      setNow(Date.now());
      playSound('success', { volume: 0.5 });
      haptics.success();
      show('done');
    },

    startAgain() {
      setMood(undefined);
      setEmotions([]);
      setNotedAs(undefined);
      setSaved(undefined);
      showFace(MIDDLE);
      show('mood');
    },
  };
}

export type Checkin = ReturnType<typeof useCheckin>;
