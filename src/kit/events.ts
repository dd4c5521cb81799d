/*
 * Describes a log of events, with the times of install and first open, and creates its persisted
 * store, which starts with no events and both times at 0. The tracking functions have empty
 * bodies, so calling them leaves the log unchanged.
 */
import { createPersisted } from './persisted';

export type OpenSource = 'icon' | 'quick_action' | 'notification' | 'widget' | 'deeplink';
export type EventParams = Record<string, unknown>;
export type EventRecord = { n: string; at: number; p?: EventParams };
/** `events` oldest first. */
export type EventLogState = { events: EventRecord[]; installAt: number; firstOpenAt: number };

export const useEvents = createPersisted<EventLogState>('events', ['events', 'installAt', 'firstOpenAt'], () => ({
  events: [],
  installAt: 0,
  firstOpenAt: 0,
}));

export function track(_name: string, _params?: EventParams) {}
export function trackAppOpen(_cold: boolean, _fallbackSource: OpenSource = 'icon') {}
export function markOpenSource(_source: OpenSource) {}
export function trackHelpAnswer(_answer: { appId: string; mood?: number; before?: number; pref?: -1 | 1 }) {}
