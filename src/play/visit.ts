import { recentCheckin, shouldAsk, skipsHelpAsk } from '@/catalog/helps';
import type { CatalogEntry } from '@/catalog/types';
import { drainInbox, foregroundMs, setBackgroundAudio, useJournal, useSettings, useStats } from '@/kit';
import { track } from '@/kit/memory/events';
import { useProgress } from '@/kit/memory/progress';
import { logMindful } from './mindful';
import { type OpenFrom, takeOpenFrom } from './open';

/** One stay in one mini-app. */
export type Visit = {
  app: CatalogEntry;
  from: OpenFrom;
  startedAt: number;
  completionsBefore: number;
  moodBefore?: number;
  /** Whether "Did that help?" has been asked. */
  asked: boolean;
};

/** A mini-app can open another on top of itself. The newest is last. */
const visits: Visit[] = [];

/** Sleep sounds play on while the phone lies dark, also after a look into another mini-app. */
const letSleepSoundOn = () => setBackgroundAudio(visits.at(-1)?.app.category === 'sleep');

const completionsOf = (id: string) => useProgress.getState().completions[id]?.count ?? 0;

export function startVisit(app: CatalogEntry) {
  const startedAt = Date.now();
  const visit: Visit = {
    app,
    from: takeOpenFrom(),
    startedAt,
    completionsBefore: completionsOf(app.id),
    moodBefore: recentCheckin(useJournal.getState().moods, startedAt),
    asked: false,
  };
  visits.push(visit);
  letSleepSoundOn();
  track('session_start', { appId: app.id, category: app.category, from: visit.from });
  return visit;
}

/** Whether to ask "Did that help?" now that the user wants to leave. Says yes once. */
export function asksForHelp(visit: Visit) {
  drainInbox(); // the engine may have left a completion
  const { onboarded, askAfterPlay, lastHelpAsk, set } = useSettings.getState();
  const now = Date.now();
  const asks =
    !visit.asked &&
    onboarded &&
    !skipsHelpAsk(visit.app) &&
    shouldAsk({
      enabled: askAfterPlay,
      lastAsk: lastHelpAsk,
      now,
      foregroundMs: foregroundMs(visit.startedAt),
      completed: completed(visit),
    });
  if (asks) {
    visit.asked = true;
    set({ lastHelpAsk: now });
  }
  return asks;
}

const completed = ({ app, completionsBefore }: Visit) => completionsOf(app.id) > completionsBefore;

const MINDFUL: readonly string[] = ['breathe', 'meditate', 'sleep'];

export function endVisit(visit: Visit) {
  const { app, from, startedAt } = visit;
  visits.splice(visits.indexOf(visit), 1);
  letSleepSoundOn();
  const now = Date.now();
  useStats.getState().recordSession(app.id, now - startedAt);
  const fgMs = foregroundMs(startedAt);
  if (MINDFUL.includes(app.category)) logMindful(fgMs / 60_000, new Date(now - fgMs), new Date(now));
  track('session_end', { appId: app.id, category: app.category, from, fgMs, completed: completed(visit) });
}
