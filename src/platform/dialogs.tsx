/*
 * Shows questions and notices as the phone's own alerts and turns their button callbacks into
 * promises.
 */
import { Alert } from 'react-native';
import type { Dialogs } from './dialogs.types';

export const { confirm, alert, DialogHost }: Dialogs = {
  confirm: ({ title, message, yes, no = 'Cancel', destructive }) =>
    new Promise((answer) => {
      const buttons = [
        { text: no, style: 'cancel' as const, onPress: () => answer(false) },
        { text: yes, style: destructive ? ('destructive' as const) : ('default' as const), onPress: () => answer(true) },
      ];
      // On Android, a tap outside or the back button presses neither button: without onDismiss the
      // promise would stay pending.
      Alert.alert(title, message, buttons, { cancelable: true, onDismiss: () => answer(false) });
    }),
  alert: (title, message) =>
    new Promise((seen) => {
      Alert.alert(title, message, [{ text: 'OK', onPress: () => seen() }], { cancelable: true, onDismiss: () => seen() });
    }),
  DialogHost: () => null, // the system draws them
};
