import { Text } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { AreaContext } from '@/kit/frame/area';
import { gameScreen } from '@/mini-apps/games';
import { loadGame } from './games';

jest.mock('expo-router', () => ({ useIsFocused: () => true, router: {} }));
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('@/platform/files', () => {
  const held = new Map<string, string>();
  return {
    files: {
      exists: (path: string) => held.has(path),
      read: (path: string) => held.get(path),
      write: (path: string, text: string) => held.set(path, text),
      remove: (path: string) => held.delete(path),
      makeFolder() {},
    },
  };
});
jest.mock('./games');

test('a game that can\'t be opened says so, and "Try again" opens it', async () => {
  jest.useFakeTimers();
  jest.mocked(loadGame).mockRejectedValue(new Error('No connection'));
  const { default: Screen } = gameScreen('slime');
  let screen = {} as ReactTestRenderer;
  act(() => {
    screen = create(
      <AreaContext value={{ width: 412, height: 800 }}>
        <Screen />
      </AreaContext>,
    );
  });
  const texts = () => screen.root.findAllByType(Text).map(({ props }) => props.children);
  const later = () => act(() => jest.advanceTimersByTimeAsync(1000));
  await later();
  expect(texts()).toContain("This one didn't open.");

  jest.mocked(loadGame).mockResolvedValue({ default: () => <Text>Slime</Text> });
  await act(() => screen.root.findByProps({ label: 'Try again' }).props.onPress());
  await later();
  expect(texts()).toContain('Slime');
  expect(texts()).not.toContain("This one didn't open.");
  act(() => screen.unmount());
  jest.useRealTimers();
});
