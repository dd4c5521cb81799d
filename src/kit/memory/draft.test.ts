/*
 * Runs useDraft in a rendered hook on fake timers and watches when a draft reaches the storage and
 * when it leaves. Unmounting and clearing the cache imitates a new visit, because the next hook
 * must then take its words from the storage.
 */
import { storage } from '@/platform/storage';
import { renderHook } from '../hook.testing';
import { useDraft } from './draft';
import { clearPersistentCache } from './savedState';

const KEY = 'ombri.save.letter:draft';
const EMPTY = { to: '', text: '' };
const open = () => renderHook(() => useDraft('letter', EMPTY));

beforeEach(async () => {
  jest.useFakeTimers();
  clearPersistentCache();
  await storage.removeItem(KEY);
});

test('half-typed words are there at the next visit, and are gone from the storage in the moment in which they are sent', async () => {
  const screen = open();
  // Gives the first read of the storage time to finish before anything is typed.
  await screen.act(() => jest.advanceTimersByTimeAsync(10));
  screen.act(() => screen.result[1]({ to: 'Ada', text: '' }));
  screen.act(() => screen.result[1]((words) => ({ ...words, text: 'Dear' })));
  await screen.act(() => jest.advanceTimersByTimeAsync(500));
  screen.unmount();
  clearPersistentCache();

  const next = open();
  await next.act(() => jest.advanceTimersByTimeAsync(10));
  expect(next.result[0]).toEqual({ to: 'Ada', text: 'Dear' });
  next.act(() => next.result[1]((words) => ({ ...words, text: 'Dear Ada' }))); // its write would wait for the gap
  next.act(() => next.result[1]((words) => ({ ...words, text: 'Dear Ada, hello' })));
  next.act(() => next.result[1](EMPTY));
  // One millisecond is enough only if the removal doesn't wait for the gap between writes.
  await next.act(() => jest.advanceTimersByTimeAsync(1));
  expect([next.result[0], await storage.getItem(KEY)]).toEqual([EMPTY, null]);
  // A delayed write of 'Dear Ada, hello' would have run by now and brought the finished words
  // back.
  await next.act(() => jest.advanceTimersByTimeAsync(1000));
  expect(await storage.getItem(KEY)).toBeNull();
});

test('words that are emptied before the old ones have been read stay empty', async () => {
  await storage.setItem(KEY, JSON.stringify({ to: 'Ada', text: 'Dear' }));
  const screen = open();
  // No time has passed since the hook was opened, so the stored words arrive after this and must
  // not win.
  screen.act(() => screen.result[1](EMPTY));
  await screen.act(() => jest.advanceTimersByTimeAsync(500));
  expect([screen.result[0], await storage.getItem(KEY)]).toEqual([EMPTY, null]);
});
