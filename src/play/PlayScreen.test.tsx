import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { APPS } from '@/catalog';
import { usePersistentState } from '@/kit';
import { storage } from '@/platform/storage';
import { PlayScreen } from './PlayScreen';

jest.mock('expo-router', () => ({
  router: {},
  useIsFocused: () => true,
  useNavigation: () => ({ addListener: () => () => {} }),
}));
jest.mock('@/kit/frame/area', () => ({
  ...jest.requireActual('@/kit/frame/area'),
  AreaProvider: ({ children }: { children: ReactNode }) => children,
}));

type Screen = { load: () => Promise<{ default: () => ReactNode }> };
/** Makes the next screens of a mini-app. */
const loads = (id: string) => jest.spyOn(APPS.find((app) => app.id === id) as object as Screen, 'load');

const press = (screen: ReactTestRenderer, label: string) => act(async () => screen.root.findByProps({ label }).props.onPress());
const texts = (screen: ReactTestRenderer) => screen.root.findAllByType(Text).map(({ props }) => props.children);

test('"Try again" loads the code of a mini-app again', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const log = jest.spyOn(console, 'log').mockImplementation();
  loads('slime')
    .mockRejectedValueOnce(new Error('The disk is full.'))
    .mockResolvedValue({ default: () => <Text>A pond</Text> });

  let screen = {} as ReactTestRenderer;
  await act(async () => {
    screen = create(<PlayScreen id="slime" />);
  });
  expect(texts(screen)).toContain('This one needs a breather');
  expect(log).toHaveBeenCalledWith('[mini-app crash]', new Error('The disk is full.'));

  await press(screen, 'Try again');
  expect(texts(screen)).toEqual(['A pond']);
  act(() => screen.unmount());
});

function Pond() {
  const [{ boats }] = usePersistentState('harp', { v: 1, boats: [] as { name: string }[] });
  return <Text>{boats.map(({ name }) => name).join() || 'An empty pond'}</Text>;
}

test('where trying again does not help, a mini-app can begin without what it has saved', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  const saved = '{"v":1,"boats":[null]}';
  await storage.setItem('ombri.save.harp', saved);
  loads('harp').mockResolvedValue({ default: Pond });

  let screen = {} as ReactTestRenderer;
  await act(async () => {
    screen = create(<PlayScreen id="harp" />);
  });
  expect(screen.root.findAllByProps({ label: 'Begin without it' })).toEqual([]);
  await press(screen, 'Try again');
  await press(screen, 'Begin without it');
  expect(texts(screen)).toEqual(['An empty pond']);
  expect(await storage.getItem('ombri.save.harp.unread')).toBe(saved);
  act(() => screen.unmount());
});
