/** On a device the faces are part of the build (see `app.config.ts`): there is nothing to load. */
export const addFonts = (): void => {};
