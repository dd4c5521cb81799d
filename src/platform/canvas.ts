/** Resolves once there is something to draw a canvas with: on the phone, always. */
export const canvasReady = () => Promise.resolve();
