export type PhoneColorScheme = {
  /** Tells the phone which theme the app wears, so that its dialogs, menus and keyboards wear it too. */
  setColorScheme(mode: 'dark' | 'light' | 'system'): void;
};
