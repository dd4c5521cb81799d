/*
 * Holds the words and icons of the tags and turns them into promises, filter names and narrowed
 * lists. The table is the single source: its keys decide which text counts as a tag and in what
 * order tags are offered. Favourites are the one filter outside the table, so they are dealt with
 * before anything is looked up in it.
 */
import type { AppTag, CatalogEntry } from '../types';

/** What a tag promises, in the order in which tags are offered. */
export const TAG_INFO: Readonly<Record<AppTag, { label: string; icon: string; line: string }>> = {
  quick: { label: 'Quick', icon: 'timer-sand', line: 'Feels good in under two minutes' },
  sound: { label: 'Sound', icon: 'volume-high', line: 'Sound is part of the magic — headphones welcome' },
  levels: { label: 'Levels', icon: 'stairs', line: 'Level packs to work through at your own pace' },
  ai: { label: 'vs AI', icon: 'robot-happy-outline', line: 'Play against a gentle computer opponent' },
  daily: { label: 'Daily', icon: 'calendar-star', line: 'A fresh challenge every day' },
  sleep: { label: 'Sleep', icon: 'weather-night', line: 'Soft enough for just before bed' },
  creative: { label: 'Creative', icon: 'brush-variant', line: 'Make something of your own' },
  tactile: { label: 'Tactile', icon: 'gesture-tap', line: 'Rich haptics you can feel' },
  guided: { label: 'Guided', icon: 'account-voice', line: 'Step-by-step guidance' },
  focus: { label: 'Focus', icon: 'target', line: 'Helps settle a busy mind' },
  endless: { label: 'Endless', icon: 'infinity', line: 'No finish line — stay as long as you like' },
  journal: { label: 'Journal', icon: 'notebook-outline', line: 'Saves to your private journal' },
};

const UNSAVED = { icon: 'lock-outline', line: 'What you write is never saved' };

/** What the first tags of a mini-app promise. */
export const promisesOf = ({ tags, words }: Pick<CatalogEntry, 'tags' | 'words'>) =>
  tags.slice(0, 4).flatMap((tag) => {
    // Only the journal tag can change. With `words` unset it keeps its own line, 'gone' swaps in
    // the unsaved line, and another value drops it, since `flatMap` flattens the empty array away.
    // The cut to four comes first, so four tags with a dropped journal give three promises, even
    // if a fifth tag exists.
    if (tag !== 'journal' || !words) return TAG_INFO[tag];
    return words === 'gone' ? UNSAVED : [];
  });

/**
 * `Object.keys` returns names like these in the order written, so moving a line of the table moves
 * its chip.
 */
export const TAGS = Object.keys(TAG_INFO) as AppTag[];

/** What a list of mini-apps can be narrowed to. */
export type AppFilter = AppTag | 'favorites';

/**
 * Searches the list of keys because `text in TAG_INFO` would also accept inherited names such as
 * 'toString'.
 */
export const isAppFilter = (text: string | undefined): text is AppFilter => text === 'favorites' || TAGS.some((tag) => tag === text);

export const filterLabel = (filter: AppFilter) => (filter === 'favorites' ? 'Favorites' : TAG_INFO[filter].label);

/**
 * Without a filter each mini-app passes; the result is a new array in the given order.
 */
export const filtered = (apps: readonly CatalogEntry[], filter: AppFilter | undefined, favorites: readonly string[]) =>
  apps.filter((app) => !filter || (filter === 'favorites' ? favorites.includes(app.id) : app.tags.includes(filter)));
