import type { BackButton } from './backButton.types';

/** A browser's own button moves through its history, and tells nobody beforehand. */
export const { onBackButton }: BackButton = { onBackButton: () => () => {} };
