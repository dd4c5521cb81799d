let announce = () => {};

/**
 * Resolves once the app's own routes stand. Until then the router takes a push without complaint, but opens it in a second
 * copy of the whole app.
 */
export const routesReady = new Promise<void>((resolve) => {
  announce = resolve;
});

export const announceRoutes = () => announce();
