import type { TextInputProps } from 'react-native';

/** For a field of several lines: its return key acts, and the keyboard stays. */
export const onReturnKey = (act: () => void): TextInputProps => ({
  returnKeyType: 'done',
  submitBehavior: 'submit',
  onSubmitEditing: act,
});
