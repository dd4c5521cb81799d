import { renderHook } from '@/kit/hook.testing';
import { files } from '@/platform/files';
import { readSave } from '../../inbox';
import { useKept } from './kept';

const mockFiles = new Map<string, string>();
jest.mock('@/platform/files', () => ({
  files: {
    read: (path: string) => mockFiles.get(path),
    write: (path: string, text: string) => mockFiles.set(path, text),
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
