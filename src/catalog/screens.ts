import type { ComponentType } from 'react';
import { onCanvas } from '@/kit/canvas/onCanvas';
import type { CatalogEntry } from './types';

const screens = new Map<string, ComponentType>();

/**
 * The screen of a mini-app. Its code loads once, when it is first shown; if that fails, the next call gives a screen that tries
 * again. Call it outside of the `Suspense` that waits for the screen, or the failure is never seen.
 */
export function screenOf({ id, load }: CatalogEntry): ComponentType {
  const forget = (error: unknown) => {
    screens.delete(id);
    throw error;
  };
  const screen = screens.get(id) ?? onCanvas(() => load().catch(forget));
  screens.set(id, screen);
  return screen;
}
