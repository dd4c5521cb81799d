import { recentCheckin, shouldAsk, skipsHelpAsk } from '@/catalog/helps';
import type { CatalogEntry } from '@/catalog/types';
import { drainInbox, foregroundMs, setBackgroundAudio, useJournal, useSettings, useStats } from '@/kit';
import { track } from '@/kit/memory/events';
import { useProgress } from '@/kit/memory/progress';
import type { BookedVisit } from '@/kit/memory/stats';
import { isForeground } from '@/platform/foreground';
import { onWatchedChange } from '@/platform/watched';
import { logMindful } from './mindful';
import { type OpenFrom, takeOpenFrom } from './open';

/** One stay in one mini-app. */
export type Visit = {
  app: CatalogEntry;
  from: OpenFrom;
  /** On the clock of `foregroundMs`. */
  startedAt: number;
  completionsBefore: number;
  moodBefore?: number;
  /** Whether "Did that help?" has been asked. */
  asked: boolean;
  booked?: BookedVisit;
  /** How much of it Health Connect knows. */
  mindfulMs: number;
  /** Whoever was here has fallen asleep over it. */
  slept: boolean;
  stopWatching: () => void;
};

/** A mini-app can open another on top of itself. The newest is last. */
const visits: Visit[] = [];

/** Sleep sounds play on while the phone lies dark, also after a look into another mini-app. */
const letSleepSoundOn = () => setBackgroundAudio(visits.at(-1)?.app.category === 'sleep');

const completionsOf = (id: string) => useProgress.getState().completions[id]?.count ?? 0;

export function startVisit(app: CatalogEntry) {
  const visit: Visit = {
    app,
    from: takeOpenFrom(),
    startedAt: foregroundMs(),
    completionsBefore: completionsOf(app.id),
    moodBefore: recentCheckin(useJournal.getState().moods, Date.now()),
    asked: false,
    mindfulMs: 0,
    slept: false,
    // Android may end an app that was left, and nobody hears of it. What is booked then also ends then, and not in the morning.
    stopWatching: onWatchedChange((watched) => {
      if (watched) return;
      book(visit);
      visit.slept ||= isForeground();
    }),
  };
  visits.push(visit);
  letSleepSoundOn();
  track('session_start', { appId: app.id, category: app.category, from: visit.from });
  return visit;
}

const lengthOf = ({ startedAt }: Visit) => foregroundMs() - startedAt;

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
      foregroundMs: lengthOf(visit),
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
/** Who wakes up and closes the scene has not practised. */
const SHORTEST_AFTER_SLEEP = 60_000;

/** Books what has been played so far. */
function book(visit: Visit) {
  const { app, completionsBefore, booked, mindfulMs, slept } = visit;
  const ms = lengthOf(visit);
  visit.booked = useStats.getState().recordSession(app.id, ms, completionsBefore, booked);
  const minutes = ms / 60_000;
  if (!MINDFUL.includes(app.category) || minutes < 1) return;
  if (slept && ms - mindfulMs < SHORTEST_AFTER_SLEEP) return;
  const now = Date.now();
  logMindful(minutes, new Date(now - (ms - mindfulMs)), new Date(now));
  visit.mindfulMs = ms;
}

export function endVisit(visit: Visit) {
  const { app, from } = visit;
  visit.stopWatching();
  visits.splice(visits.indexOf(visit), 1);
  letSleepSoundOn();
  book(visit);
  track('session_end', { appId: app.id, category: app.category, from, fgMs: lengthOf(visit), completed: completed(visit) });
}
