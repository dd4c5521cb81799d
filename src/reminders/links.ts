import { APP_BY_ID, BROWSE, dailyPlan, hasTag } from '@/catalog';
import { jsonStorage } from '@/kit/memory/jsonStorage';
import type { ReminderCue } from '@/kit/memory/settings';
import { hashSeed, rng } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import type { LinkFor, ReminderLink } from './plan';

/** The puzzles that are new every day. */
export const DAILY_PUZZLES = BROWSE.filter((app) => hasTag(app, 'daily') && (app.category === 'puzzle' || app.category === 'classic'));

const SLOT_OF_CUE = { coffee: 'unwind', bed: 'unwind', lunch: 'play', home: 'play', custom: undefined } as const;

const opening = (id: string): ReminderLink | undefined => APP_BY_ID[id] && { url: `/play/${id}`, app: APP_BY_ID[id].title };

const readSaved = (key: string) => jsonStorage.read(`ombri.save.${key}`).catch(() => undefined);

/** Tells where a reminder of a kind and day leads. A daily one opens what Today's plan shows at that moment of the day. */
export async function linker(cue: ReminderCue): Promise<LinkFor> {
  const savedGoals = await readSaved('onboarding-goals');
  const goals: string[] = Array.isArray(savedGoals) ? savedGoals : [];
  const shuffled = ((await readSaved('calm-plan')) ?? {}) as { day?: string; swaps?: Record<string, number> };

  function pickOf(date: Date): ReminderLink {
    const key = dayKey(date);
    const swaps = shuffled.day === key ? shuffled.swaps : undefined;
    const plan = dailyPlan(BROWSE, goals, rng(hashSeed(`${key}:calm-plan`)), swaps);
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
