/** On a device the faces are part of the build (see `app.config.ts`): there is nothing to load. */
export const addFonts = (): void => {};

/** The family that draws a face, with what stands in for it. */
export const familyOf = (face: string): string => face;
