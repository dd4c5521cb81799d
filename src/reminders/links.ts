/*
 * Works out which route a reminder opens, and the title of the mini-app behind it. linker reads
 * the goals and the saved plan once, so the function it returns can answer at once for many days.
 * Puzzle and welcome reminders have a mini-app of their own; a daily one, or one whose mini-app is
 * not in the catalog, goes to the day's plan.
 */
import { APP_BY_ID, BROWSE, hasTag } from '@/catalog';
import type { ReminderCue } from '@/kit/memory/settings';
import { hashSeed } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import { planOf, stateOf } from '@/today/plan';
import { readCalmPlan, readGoals } from '@/today/saved';
import type { LinkFor, ReminderLink } from './plan';

/** The puzzles that are new every day. */
export const DAILY_PUZZLES = BROWSE.filter((app) => hasTag(app, 'daily') && (app.category === 'puzzle' || app.category === 'classic'));

const SLOT_OF_CUE = { coffee: 'unwind', bed: 'unwind', lunch: 'play', home: 'play', custom: undefined } as const;

const opening = (id: string): ReminderLink | undefined => APP_BY_ID[id] && { url: `/play/${id}`, app: APP_BY_ID[id].title };

/** Tells where a reminder of a kind and day leads. A daily one opens what Today's plan shows at that moment of the day. */
export async function linker(cue: ReminderCue): Promise<LinkFor> {
  const [goals, saved] = await Promise.all([readGoals(), readCalmPlan()]);

  function pickOf(date: Date): ReminderLink {
    const plan = planOf(stateOf(dayKey(date), saved), goals);
    // A custom time has no slot, so the day of the month walks through the plan: on the 17th,
    // three entries give 17 % 3 = 2, the third. Math.max avoids a remainder by zero when the plan
    // is empty.
    const slot = SLOT_OF_CUE[cue] ?? plan[date.getDate() % Math.max(1, plan.length)]?.slot.key;
    const pick = plan.find((other) => other.slot.key === slot) ?? plan[0];
    return (pick && opening(pick.def.id)) ?? { url: '/' };
  }

  return (type, date) => {
    if (type === 'winddown') return { url: APP_BY_ID['wind-down'] ? '/play/wind-down' : '/category/sleep' };
    if (type === 'weekly') return { url: '/' };
    const puzzle = DAILY_PUZZLES[hashSeed(dayKey(date)) % DAILY_PUZZLES.length];
    const own = type === 'puzzle' ? puzzle && opening(puzzle.id) : type === 'welcome' ? opening('bubble-wrap') : undefined;
    return own ?? pickOf(date);
  };
}
