export type Browser = {
  /** Shows a web page over the app. Nothing happens when the phone cannot. */
  openPage(address: string): void;
};
