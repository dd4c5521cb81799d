import type { Browser } from './browser.types';

export const { openPage }: Browser = {
  openPage: (address) => void window.open(address, '_blank', 'noopener'),
};
