import type { ComponentType } from 'react';

export type CategoryId =
  'satisfying' | 'fidget' | 'arcade' | 'puzzle' | 'create' | 'music' | 'classic' | 'breathe' | 'meditate' | 'sleep' | 'mind';

export type AppTag =
  'quick' | 'sound' | 'levels' | 'ai' | 'daily' | 'sleep' | 'creative' | 'tactile' | 'guided' | 'focus' | 'endless' | 'journal';

/** One mini-app of the catalog. */
export type CatalogEntry = {
  id: string;
  title: string;
  tagline: string;
  category: CategoryId;
  /** A name that `Icon` draws. */
  icon: string;
  /** Subject and backdrop, "#RRGGBB". */
  colors: readonly [string, string];
  tags: readonly AppTag[];
  /** How long a visit takes. */
  duration: '1m' | '5m' | '15m+';
  intensity: 'calm' | 'lively';
  /** Lower-case words that only the search reads. */
  keywords: readonly string[];
  /** What becomes of words written in it that the journal does not get: gone for good, or only its own. */
  words?: 'gone' | 'own';
  load: () => Promise<{ default: ComponentType }>;
  /** Opens by id only. */
  hidden?: boolean;
};

export type CategoryInfo = {
  id: CategoryId;
  title: string;
  tagline: string;
  icon: string;
  colors: readonly [string, string];
  /** The cover picture. */
  art: number;
};
