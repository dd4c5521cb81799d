import { renderHook } from '@/kit/hook.testing';
import { useSaving } from '@/kit/memory/jsonStorage';
import { files } from '@/platform/files';
import { readSave } from '../../inbox';
import { useKept } from './kept';

const mockFiles = new Map<string, string>();
const mockDisk = { room: Infinity };
jest.mock('@/platform/files', () => ({
  files: {
    exists: (path: string) => mockFiles.has(path),
    read: (path: string) => mockFiles.get(path),
    write(path: string, text: string) {
      if ([...mockFiles].reduce((sum, [other, { length }]) => sum + (other === path ? 0 : length), text.length) > mockDisk.room)
        throw new Error('The disk is full.');
      mockFiles.set(path, text);
    },
    remove(folder: string) {
      for (const path of [...mockFiles.keys()]) if (path.startsWith(`${folder}/`)) mockFiles.delete(path);
    },
    makeFolder: () => {},
  },
}));

const GAME = { inbox: '/inbox', name: 'sudoku' };
const FIRST = { moves: 0, hints: true };
const open = () => renderHook(() => useKept(GAME, FIRST));
const saved = () => readSave('/inbox', 'sudoku');

beforeEach(() => {
  jest.useFakeTimers();
  mockFiles.clear();
  mockDisk.room = Infinity;
});

test('on a full disk the pictures of all games go before a save does, and what has no room even then is told of and not lost', () => {
  files.write('/inbox/snap/slime.jpg', 'x'.repeat(1000));
  mockDisk.room = 1000;
  const [, keep] = open().result;
  keep({ ...FIRST, moves: 1 });
  expect([...mockFiles.keys()]).toEqual(['/inbox/saves/sudoku.json']);

  mockDisk.room = 0;
  jest.advanceTimersByTime(400);
  keep({ ...FIRST, moves: 2 });
  expect(open().result[0]).toEqual({ ...FIRST, moves: 2 });
  jest.advanceTimersByTime(10_000);
  expect(useSaving.getState().saving).toBe(false);
  mockDisk.room = 1000;
  jest.advanceTimersByTime(3000);
  expect(useSaving.getState().saving).toBe(true);
  expect(mockFiles.get('/inbox/saves/sudoku.json')).toContain('2');
});

test('the first move is kept at once, a row of them together, and the last one when the game closes', () => {
  const game = open();
  const [, keep] = game.result;
  keep({ ...FIRST, moves: 1 });
  expect(saved()).toEqual({ moves: 1, hints: true });
  keep({ ...FIRST, moves: 2 });
  keep({ ...FIRST, moves: 3 });
  expect(saved()).toEqual({ moves: 1, hints: true });
  jest.advanceTimersByTime(400);
  expect(saved()).toEqual({ moves: 3, hints: true });
  keep({ ...FIRST, moves: 4 });
  keep({ ...FIRST, moves: 5 });
  game.unmount();
  expect(open().result[0]).toEqual({ moves: 5, hints: true });
});

test.each([
  ['nothing', undefined, FIRST],
  ['half a file', '{"moves": 7', FIRST],
  ['a save from before there were hints', '{"moves": 7}', { moves: 7, hints: true }],
])('opens after %s', (_, text, state) => {
  if (text) files.write('/inbox/saves/sudoku.json', text);
  expect(open().result[0]).toEqual(state);
});
