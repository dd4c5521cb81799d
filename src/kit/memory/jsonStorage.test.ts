/*
 * Makes the storage layer write and read on a fake disk that fails, is full or stays silent, and
 * checks what the disk holds and whether `saving` has turned false. The tests share one loaded
 * module, with its unsaved values and its count of failures, so each mends the disk and lets the
 * retries finish before it ends.
 */
import type { testDisk } from '@/platform/storage.testing';
import { renderHook } from '../hook.testing';
import { jsonStorage, useSaving } from './jsonStorage';
import { clearPersistentCache, usePersistentState } from './savedState';

jest.mock('@/platform/storage', () => {
  const disk = jest.requireActual('@/platform/storage.testing').testDisk();
  return { disk, storage: disk.connect() };
});
const { disk } = jest.requireMock('@/platform/storage') as { disk: ReturnType<typeof testDisk> };

const EMPTY_PAGE = { v: 1, draft: '' };
/**
 * The async variant also lets promises settle between timers, which retries need: each timer is
 * set only after a write has failed.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const saving = () => useSaving.getState().saving;

beforeEach(() => {
  jest.useFakeTimers();
  disk.failing = false;
});

test('a disk that goes on failing is told of, and however much changed meanwhile, it is all there soon after', async () => {
  disk.failing = true;
  jsonStorage.write('ombri.count', 0);
  await pass(1000);
  expect(saving()).toBe(true);
  // The waiting retry takes the newest value along, so the 300 changes cause no 300 writes. Waits
  // double from 500 ms up to 10 s, which is why 10 s on a mended disk are enough.
  for (let i = 1; i <= 300; i++) {
    jsonStorage.write('ombri.count', i);
    await pass(200);
  }
  expect(saving()).toBe(false);

  disk.failing = false;
  await pass(10_000);
  expect([disk.texts.get('ombri.count'), saving()]).toEqual(['300', true]);
});

test.each<{ when: string; fail(): void; mend(): void }>([
  { when: 'fails', fail: () => (disk.failing = true), mend: () => (disk.failing = false) },
  { when: 'does not answer', fail: () => (disk.delaysMs = Array(5).fill(1e9)), mend: () => {} },
])('a disk that $when is asked again until it answers', async ({ fail, mend }) => {
  disk.texts.set('ombri.name', '"Mia"');
  fail();
  const name = jsonStorage.readPatiently('ombri.name', (value) => value);
  // Five unanswered questions of 10 s each, with waits of 0.5, 1, 2 and 4 s between them, end at
  // 57.5 s. After 8 s more the sixth try comes at 65.5 s, within the last pass.
  await pass(60_000);
  expect(saving()).toBe(false);
  mend();
  await pass(10_000);
  expect([await name, saving()]).toEqual(['Mia', true]);
});

test.each(['failing', 'full'] as const)(
  'what is saved and its draft change in one moment, and while the disk is %s not at all',
  async (state) => {
    disk.texts.clear();
    clearPersistentCache();
    const page = renderHook(() => usePersistentState('page', EMPTY_PAGE));
    const type = (draft: string) => page.act(() => page.result[1]({ v: 1, draft }));
    const texts = () => ['ombri.journal', 'ombri.save.page', 'ombri.save.letter:draft'].map((key) => disk.texts.get(key));
    await page.act(() => pass(100));
    type('Dear');
    await pass(10);
    type('Dear diary'); // would wait for the gap
    jsonStorage.write('ombri.save.letter:draft', 'Half a letter');
    await pass(1000);

    disk[state] = true;
    jsonStorage.write('ombri.journal', ['Dear diary']);
    type('');
    // Removing may work alone where writing does not, so after a failed common change the draft
    // waits until the journal is stored.
    jsonStorage.write('ombri.save.letter:draft', undefined);
    await pass(30_000);
    expect(texts()).toEqual([undefined, '{"v":1,"draft":"Dear diary"}', '"Half a letter"']);
    disk[state] = false;
    await pass(30_000);
    const saved = ['["Dear diary"]', '{"v":1,"draft":""}', undefined];
    expect(texts()).toEqual(saved);

    type('D');
    await pass(10);
    type('Dear');
    jsonStorage.write('ombri.journal', ['Dear', 'Dear diary']);
    type('');
    await pass(2); // and then the phone is switched off
    expect(texts()).toEqual(['["Dear","Dear diary"]', '{"v":1,"draft":""}', undefined]);
  },
);
