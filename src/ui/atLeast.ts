/**
 * For the one child of a wrapping row that takes what the others leave: before it gets narrower than this, they go
 * below. It never shrinks, since a phone overlooks the basis of an only child that can both grow and shrink.
 */
export const atLeast = (width: number) => ({ flexGrow: 1, flexBasis: width, maxWidth: '100%' }) as const;
