import { useIsFocused, useNavigation } from 'expo-router';
import { act, create } from 'react-test-renderer';
import TabsLayout from './TabsLayout';

jest.mock('expo-router', () => ({ useIsFocused: jest.fn(), useNavigation: jest.fn() }));
jest.mock('./TabBar', () => ({ TabBar: () => 'Today' }));
jest.mock('./quickActions', () => ({ useOmbriQuickActions() {} }));

test('the tabs stay in sight until a new screen covers them, and are back with the focus', async () => {
  let transitionEnd = (_: { data: { closing: boolean } }) => {};
  const addListener = (_: string, listener: typeof transitionEnd) => {
    transitionEnd = listener;
    return () => {};
  };
  jest.mocked(useNavigation).mockReturnValue({ addListener });
  let screen = { update(_: object) {}, toJSON: (): unknown => null };
  await act(async () => {
    screen = create(<TabsLayout />);
  });

  const seen = async (happens: () => void) => {
    await act(async () => happens());
    return screen.toJSON() !== null;
  };
  const focus = (focused: boolean) => () => {
    jest.mocked(useIsFocused).mockReturnValue(focused);
    screen.update(<TabsLayout />);
  };
  const end = (closing: boolean) => () => transitionEnd({ data: { closing } });

  expect(await seen(focus(true))).toBe(true);
  expect(await seen(focus(false))).toBe(true);
  expect(await seen(end(false))).toBe(true);
  expect(await seen(end(true))).toBe(false);
  expect(await seen(focus(true))).toBe(true);
  expect(await seen(focus(false))).toBe(true);
});
