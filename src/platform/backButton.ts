import { BackHandler } from 'react-native';
import type { BackButton } from './backButton.types';

export const { onBackButton }: BackButton = {
  onBackButton(goBack) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      goBack();
      return true;
    });
    return () => subscription.remove();
  },
};
