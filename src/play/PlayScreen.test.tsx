import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { APPS } from '@/catalog';
import { PlayScreen } from './PlayScreen';

jest.mock('expo-router', () => ({ router: {}, useNavigation: () => ({ addListener: () => () => {} }) }));
jest.mock('@/kit/frame/area', () => ({
  ...jest.requireActual('@/kit/frame/area'),
  AreaProvider: ({ children }: { children: ReactNode }) => children,
}));

const texts = (screen: ReactTestRenderer) => screen.root.findAllByType(Text).map(({ props }) => props.children);

test('"Try again" loads the code of a mini-app again', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const log = jest.spyOn(console, 'log').mockImplementation();
  const slime = APPS.find(({ id }) => id === 'slime');
  const load = jest.spyOn(slime as object as { load: () => Promise<{ default: () => ReactNode }> }, 'load');
  load.mockRejectedValueOnce(new Error('The disk is full.')).mockResolvedValue({ default: () => <Text>A pond</Text> });

  let screen = {} as ReactTestRenderer;
  await act(async () => {
    screen = create(<PlayScreen id="slime" />);
  });
  expect(texts(screen)).toContain('This one needs a breather');
  expect(log).toHaveBeenCalledWith('[mini-app crash]', new Error('The disk is full.'));

  await act(async () => screen.root.findByProps({ label: 'Try again' }).props.onPress());
  expect(texts(screen)).toEqual(['A pond']);
  act(() => screen.unmount());
});
