import { APP_BY_ID } from '@/catalog';
import type { Theme } from '@/kit/look/theme';
import type { GratitudeEntry, JournalEntry, JournalState, MoodEntry, StressCheckEntry, ThoughtEntry } from '@/kit/memory/journal';
import { dayKeys, dayLabel } from './dates';
import { moodOf } from './moods';

type Records = {
  mood: MoodEntry;
  gratitude: GratitudeEntry;
  entry: JournalEntry;
  thought: ThoughtEntry;
  stress: StressCheckEntry;
};

export type JournalKind = keyof Records;

/** A record of the journal, whatever its kind. */
export type JournalItem = { [Kind in JournalKind]: { kind: Kind; id: string; at: number; data: Records[Kind] } }[JournalKind];

export type KindInfo = {
  label: string;
  plural: string;
  icon: string;
  /** Where the journal keeps such records. */
  list: Exclude<keyof JournalState, 'released'>;
  tone: 'accent' | 'rose' | 'sky' | 'teal' | 'peach';
};

export const KINDS: Readonly<Record<JournalKind, KindInfo>> = {
  mood: { label: 'Mood', plural: 'Moods', icon: 'emoticon-outline', list: 'moods', tone: 'accent' },
  gratitude: { label: 'Gratitude', plural: 'Gratitude', icon: 'heart-outline', list: 'gratitude', tone: 'rose' },
  entry: { label: 'Journal entry', plural: 'Entries', icon: 'notebook-outline', list: 'entries', tone: 'sky' },
  thought: { label: 'Thought record', plural: 'Thoughts', icon: 'head-lightbulb-outline', list: 'thoughts', tone: 'teal' },
  stress: { label: 'Stress check', plural: 'Stress', icon: 'gauge', list: 'stressChecks', tone: 'peach' },
};

export const KIND_ORDER: readonly JournalKind[] = ['mood', 'gratitude', 'entry', 'thought', 'stress'];

export const itemOf = <Kind extends JournalKind>(kind: Kind, data: Records[Kind]) =>
  ({ kind, id: data.id, at: data.at, data }) as Extract<JournalItem, { kind: Kind }>;

/** Everything in the journal, newest first. */
export function buildItems({ moods, gratitude, entries, thoughts, stressChecks }: Omit<JournalState, 'released'>): JournalItem[] {
  const items: JournalItem[] = [
    ...moods.map((record) => itemOf('mood', record)),
    ...gratitude.map((record) => itemOf('gratitude', record)),
    ...entries.map((record) => itemOf('entry', record)),
    ...thoughts.map((record) => itemOf('thought', record)),
    ...stressChecks.map((record) => itemOf('stress', record)),
  ];
  return items.sort((a, b) => b.at - a.at);
}

/** An é may be one sign or two, as the keyboard likes it. */
const searched = (text: string) => text.toLowerCase().normalize('NFC');

/** What each record says, in small letters. Records never change, so each is read once. */
const searchTexts = new WeakMap<JournalItem['data'], string>();

export function searchText(item: JournalItem) {
  let text = searchTexts.get(item.data);
  if (text === undefined) {
    text = `${KINDS[item.kind].label} ${titleOf(item)}`;
    for (const [field, value] of Object.entries(item.data)) {
      if (field === 'id') continue; // noise, in which any two letters would be found
      text += ` ${typeof value === 'string' ? value : Array.isArray(value) ? value.join(' ') : ''}`;
    }
    text = searched(text);
    searchTexts.set(item.data, text);
  }
  return text;
}

export type KindFilter = 'all' | JournalKind;

export function filterItems(items: readonly JournalItem[], kind: KindFilter, query: string, day?: string): readonly JournalItem[] {
  const wanted = searched(query.trim());
  const keyOf = dayKeys();
  return items.filter(
    (item) => (kind === 'all' || item.kind === kind) && (!day || keyOf(item.at) === day) && (!wanted || searchText(item).includes(wanted)),
  );
}

/** The records of one day, newest first. */
export class DaySection {
  readonly data: JournalItem[] = [];

  constructor(
    readonly key: string,
    private readonly now: number,
  ) {}

  /** Worded when it is asked for: ten years have thousands of days, and the screen shows a few. */
  get title() {
    return dayLabel(this.data[0].at, this.now);
  }
}

export function sectionsOf(items: readonly JournalItem[], now: number): DaySection[] {
  const keyOf = dayKeys();
  const sections: DaySection[] = [];
  let section: DaySection | undefined;
  for (const item of items) {
    const key = keyOf(item.at);
    if (section?.key !== key) {
      section = new DaySection(key, now);
      sections.push(section);
    }
    section.data.push(item);
  }
  return sections;
}

const feeling = (mood: number) => moodOf(mood).label.toLowerCase();

export function titleOf({ kind, data }: JournalItem) {
  switch (kind) {
    case 'mood':
      return `Feeling ${feeling(data.mood)}`;
    case 'gratitude':
      return 'Grateful for';
    case 'entry':
      return data.prompt?.trim() || KINDS.entry.label;
    case 'thought':
      return data.situation.trim() || KINDS.thought.label;
    case 'stress':
      return `${stressLevel(data).label} · ${data.score}/${data.max}`;
  }
}

export function previewOf({ kind, data }: JournalItem) {
  switch (kind) {
    case 'mood':
      return [afterPlay(data), data.emotions.join(', '), data.note?.trim()].filter(Boolean).join(' — ') || 'Checked in';
    case 'gratitude':
    case 'entry':
      return data.text;
    case 'thought':
      return thoughtInShort(data);
    case 'stress':
      return stressKindLabel(data.kind);
  }
}

function afterPlay({ afterPlay, source, before }: MoodEntry) {
  const app = afterPlay ? APP_BY_ID[source] : undefined;
  if (!app) return '';
  return before === undefined ? `After ${app.title}` : `After ${app.title}, from ${feeling(before)}`;
}

function thoughtInShort({ thought, balanced, emotion }: ThoughtEntry) {
  const steps = [thought.trim() && `“${thought.trim()}”`, balanced.trim()].filter(Boolean);
  return steps.join(' → ') || emotion || 'Reflected on a thought';
}

/** How much stress a check found; `ratio` is the score's share of the most it could be. */
export type StressBand = { label: string; tone: 'success' | 'warning' | 'peach'; ratio: number };

export function stressLevel({ score, max }: Pick<StressCheckEntry, 'score' | 'max'>): StressBand {
  const ratio = max > 0 ? score / max : 0;
  if (ratio < 0.34) return { label: 'Low stress', tone: 'success', ratio };
  if (ratio < 0.67) return { label: 'Moderate stress', tone: 'warning', ratio };
  return { label: 'High stress', tone: 'peach', ratio };
}

/** How a stress check compares with the one before it. */
export function stressChange(newest: StressCheckEntry, before: StressCheckEntry) {
  const change = stressLevel(newest).ratio - stressLevel(before).ratio;
  if (Math.abs(change) < 0.05) return 'About the same as last time';
  return change < 0 ? 'Lower than last time' : 'Higher than last time';
}

export const stressKindLabel = (kind: string) => (kind === 'pss-10' ? 'Stress Check' : (APP_BY_ID[kind]?.title ?? kind));

export const kindColor = ({ kind, data }: JournalItem, theme: Theme) =>
  kind === 'mood' ? moodOf(data.mood).color : theme[KINDS[kind].tone];
