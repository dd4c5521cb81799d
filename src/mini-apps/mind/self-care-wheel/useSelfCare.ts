/*
 * Joins the turning wheel to the saved record and hands a screen what it shows and the actions it
 * can take. A turn runs from `began` to `landed`, which turns the resting angle into a wedge and
 * its idea. The landing is then passed back to `accept` or `skip`, and these write to the record
 * through updater functions. What is dealt, swapped or accepted goes into the record, while
 * landing, note and taken idea live in component state and are gone when the screen closes.
 */
import { useMemo, useState } from 'react';
import { dailySeed, dayKey, haptics, playSound, rng, useArea, usePersistentState } from '@/kit';
import { useToday } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { ALL_CATS, type CatId, deal, IDEAS, SLOTS } from './ideas';
import { sizeIn, wheelOf } from './layout';
import { accepted, dealt, doneOf, freshIdea, NEW_RECORD, type SelfCareWheelRecord, shownOf, swapped, toggled, USABLE } from './record';
import { wedgeAt } from './spin';
import { useSpin } from './useSpin';

/**
 * The first is played by the wheel in `useSpin`, the other four here.
 */
export const SOUNDS = ['tick', 'whoosh', 'chime', 'swoosh', 'shuffle'];
/** Until the result sheet has gone. */
const AGAIN_MS = 350;

/** A wedge on which the wheel landed; `key` tells one landing from the next. */
export type Landing = { place: number; idea: number; key: number };

export type SelfCare = ReturnType<typeof useSelfCare>;

export function useSelfCare() {
  const [record, save] = usePersistentState<SelfCareWheelRecord>('self-care-wheel', NEW_RECORD, USABLE);
  // The initializer runs once per mount, so a render after midnight does not change the ideas
  // under the user.
  const [ofDay] = useState(() => deal(rng(dailySeed('self-care-wheel')), ALL_CATS, SLOTS));
  const ideas = shownOf(record, ofDay);
  const area = useArea();
  const size = sizeIn(area);
  const wheel = useMemo(() => wheelOf(size), [size]);
  const today = dayKey(useToday());
  const timers = useTimers();

  const [spinning, setSpinning] = useState(false);
  const [landing, setLanding] = useState<Landing>();
  const [taken, setTaken] = useState<number>();
  const [note, setNote] = useState<string>();

  const engine = useSpin(wheel, ideas.length, {
    began() {
      setSpinning(true);
      setLanding(undefined);
      setNote(undefined);
      playSound('whoosh', { volume: 0.35 });
    },
    dragged() {
      setLanding(undefined);
      setNote(undefined);
    },
    landed(rot) {
      const place = wedgeAt(rot, ideas.length);
      setSpinning(false);
      setLanding({ place, idea: ideas[place], key: performance.now() });
      playSound('chime', { volume: 0.6 });
      haptics.medium();
      // `engine` is assigned by now, because events arrive after the render that creates it.
      engine.sparkle();
    },
  });

  const redeal = (cats?: CatId[]) => {
    // New ideas during a turn would make the wheel land on something other than what it showed
    // when it set off.
    if (engine.isSpinning()) return;
    save((record) => dealt(record, cats ?? record.cats, Math.random));
    setSpinning(false);
    setLanding(undefined);
    setNote(undefined);
    playSound('shuffle', { volume: 0.5 });
    engine.halfTurn();
  };

  // The day is compared at each render, so an entry moves from today to earlier once `today`
  // changes.
  const done = doneOf(record).map((entry) => ({ ...entry, today: dayKey(new Date(entry.at)) === today }));
  return {
    ...engine,
    wheel,
    ideas,
    spinning,
    landing,
    taken,
    note,
    cats: record.cats,
    tried: record.tried.length,
    doneToday: done.filter((entry) => entry.today),
    earlier: done.filter((entry) => !entry.today),
    redeal: () => redeal(),
    toggle(id: CatId) {
      const cats = toggled(record.cats, id);
      // The same array back means that nothing was toggled, and the present ideas stay.
      if (cats !== record.cats) redeal(cats);
    },
    accept({ idea }: Landing) {
      // Read outside the updater, so it is the moment of the tap however often the updater runs.
      const at = Date.now();
      save((record) => accepted(record, idea, at, ofDay));
      setTaken(idea);
    },
    skip({ place }: Landing) {
      // Chosen before saving, so that the swap and the note speak of the same idea. With none left
      // the record stays as it is, and just the note says so.
      const idea = freshIdea(record, ideas, Math.random);
      if (idea !== undefined) save((record) => swapped(record, ideas, place, idea));
      setNote(idea === undefined ? 'No new ideas left in these categories' : `Swapped for “${IDEAS[idea].label}”`);
      setLanding(undefined);
      playSound('swoosh', { volume: 0.4 });
    },
    finish() {
      setTaken(undefined);
      setLanding(undefined);
    },
    spinAgain() {
      setTaken(undefined);
      timers.after(AGAIN_MS, engine.spin);
    },
  };
}
