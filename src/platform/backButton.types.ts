export type BackButton = {
  /** Takes over the phone's back button until the returned function is called. */
  onBackButton(goBack: () => void): () => void;
};
