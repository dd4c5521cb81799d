/*
 * Plays a layout and two keyboard events to `AboveKeyboard` and reads the bottom padding it sets,
 * which must follow the top edge of the keyboard.
 */
import { DeviceEventEmitter, StyleSheet } from 'react-native';
import { act, create, type ReactTestInstance } from 'react-test-renderer';
import { AboveKeyboard } from './keyboard';

jest.mock('react-native-safe-area-context', () => ({
  ...jest.requireActual('react-native-safe-area-context'),
  useSafeAreaInsets: jest.fn(() => ({ top: 24, bottom: 48, left: 0, right: 0 })),
}));

test('what is written stays above the keyboard, and the room comes back whole', () => {
  let screen: { root: ReactTestInstance } | undefined;
  act(() => {
    screen = create(<AboveKeyboard>{null}</AboveKeyboard>);
  });
  // The first host node is the outer view, which carries both `onLayout` and the padding.
  const room = screen?.root.findAll((node) => typeof node.type === 'string')[0];
  const padding = () => StyleSheet.flatten(room?.props.style).paddingBottom;
  const keyboard = (event: string, screenY: number) =>
    act(() => DeviceEventEmitter.emit(event, { endCoordinates: { screenY, height: 300 } }));

  act(() => room?.props.onLayout({ nativeEvent: { layout: { x: 0, y: 0, width: 360, height: 800 } } }));
  expect(padding()).toBe(0);
  keyboard('keyboardDidShow', 452);
  // 800 - 452: neither the event's height of 300 nor the inset of 48 enters.
  expect(padding()).toBe(348);
  // Android tells the height between the system bars here, which is no place on the screen.
  keyboard('keyboardDidHide', 728);
  // Taking 728 for the keyboard's top would leave 800 - 728 = 72, as high as both insets.
  expect(padding()).toBe(0);
});
