import type { testDisk } from '@/platform/storage.testing';
import { jsonStorage, useSaving } from './jsonStorage';

jest.mock('@/platform/storage', () => {
  const disk = jest.requireActual('@/platform/storage.testing').testDisk();
  return { disk, storage: disk.connect() };
});
const { disk } = jest.requireMock('@/platform/storage') as { disk: ReturnType<typeof testDisk> };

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
  await pass(60_000);
  expect(saving()).toBe(false);
  mend();
  await pass(10_000);
  expect([await name, saving()]).toEqual(['Mia', true]);
});
