import { openBrowserAsync } from 'expo-web-browser';
import type { Browser } from './browser.types';

export const { openPage }: Browser = {
  openPage: (address) => void openBrowserAsync(address).catch(() => {}),
};
