import type { TextInputProps } from 'react-native';

/** There, such a field only submits if it may also lose the focus. */
export const onReturnKey = (act: () => void): TextInputProps => ({
  onKeyPress(event) {
    const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    if (key !== 'Enter' || shiftKey || isComposing) return;
    event.preventDefault();
    act();
  },
});
