import type { ComponentType } from 'react';

export type CategoryId =
  'satisfying' | 'fidget' | 'arcade' | 'puzzle' | 'create' | 'music' | 'classic' | 'breathe' | 'meditate' | 'sleep' | 'mind';

export type AppTag =
  'quick' | 'sound' | 'levels' | 'ai' | 'daily' | 'sleep' | 'creative' | 'tactile' | 'guided' | 'focus' | 'endless' | 'journal';

/** A mini-app as its list writes it down. */
export type ListedEntry = {
  id: string;
  title: string;
  tagline: string;
  category: CategoryId;
  /** A name that `Icon` draws. */
  icon: string;
  /** Subject and backdrop, "#RRGGBB". */
  colors: readonly [string, string];
  tags: readonly AppTag[];
  /** Lower-case words that only the search reads. */
  keywords: readonly string[];
  load: () => Promise<{ default: ComponentType }>;
  /** Opens by id only. */
  hidden?: boolean;
  duration?: Duration;
  intensity?: Intensity;
};

export type Duration = '1m' | '5m' | '15m+';
export type Intensity = 'calm' | 'lively';

/** One mini-app of the catalog. */
export type CatalogEntry = ListedEntry & { duration: Duration; intensity: Intensity };

export type CategoryInfo = {
  id: CategoryId;
  title: string;
  tagline: string;
  icon: string;
  colors: readonly [string, string];
  /** The cover picture. */
  art: number;
};
