export type DeviceFacts = {
  /** In bytes; null where the system does not tell. */
  totalMemory: number | null;
};
