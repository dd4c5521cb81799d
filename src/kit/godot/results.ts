import { files } from '@/platform/files';
import { track, useEvents } from '../memory/events';
import { useProgress } from '../memory/progress';
import { useStats } from '../memory/stats';
import { inInbox } from './inbox';

const RESULTS = inInbox('best.jsonl');
/** Results moved aside to be booked. What lies here at the start of a drain was left by a crash. */
const TAKEN = inInbox('best.taken.jsonl');
/** The beginning of a line whose end the engine has not written yet. */
const UNFINISHED = inInbox('best.part');

const MAX_PERF_EVENTS = 300;

/** Books the results that the games have left since the last call. */
export function drainInbox() {
  if (!useProgress.persist.hasLoaded() || !useStats.persist.hasLoaded()) return;
  try {
    while (takeResults()) bookTaken();
  } catch {} // what could not be read now is there for the next call
}

/** The engine opens its file anew for each line, so what it writes from now on lands in a new one. */
function takeResults() {
  if (files.exists(TAKEN)) return true;
  if (!files.exists(RESULTS)) return false;
  files.move(RESULTS, TAKEN);
  return true;
}

function bookTaken() {
  const lines = files.read(TAKEN).split('\n');
  if (files.exists(UNFINISHED)) lines[0] = joined(files.read(UNFINISHED), lines[0]);
  const unfinished = parse(lines[lines.length - 1]) ? '' : lines.pop();
  for (const line of lines) bookLine(line);

  // What is booked goes first: on a full disk the write may fail, and nothing may be booked twice.
  files.remove(TAKEN);
  files.remove(UNFINISHED);
  if (unfinished) files.write(UNFINISHED, unfinished);
}

/** A line in two parts; or, when the end of the first never came, the next line alone. */
const joined = (start: string, end: string) => (parse(end) ? end : start + end);

function parse(line: string): Record<string, unknown> | undefined {
  try {
    const result = JSON.parse(line);
    return typeof result === 'object' && result ? result : undefined;
  } catch {}
}

function bookLine(line: string) {
  const result = parse(line);
  if (!result) return;
  const complete = text(result.complete);
  const count = text(result.count);
  const key = text(result.key);
  const { n, score } = result;
  try {
    if (result.perf) recordPerf(result);
    else if (complete) useProgress.getState().recordComplete(complete, text(result.item));
    else if (count && isNumber(n)) useProgress.getState().addCount(count, n);
    else if (key && isNumber(score)) useStats.getState().submitBest(key, score, Boolean(result.lower));
  } catch {} // one bad line must not hold up the next
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);
const text = (value: unknown) => (typeof value === 'string' || isNumber(value) ? String(value) : '') || undefined;

/** Logs a game's performance sample; only the newest few are kept. */
export function recordPerf({ perf, ...measured }: Record<string, unknown>) {
  track('game_perf', { game: perf, ...measured });
  if (!useEvents.persist.hasLoaded()) return;
  useEvents.setState(({ events }) => {
    let surplus = events.filter(({ n }) => n === 'game_perf').length - MAX_PERF_EVENTS;
    return surplus > 0 ? { events: events.filter(({ n }) => n !== 'game_perf' || surplus-- <= 0) } : {};
  });
}
