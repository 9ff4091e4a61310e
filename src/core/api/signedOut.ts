/** For people without a session. */
export const signedOut = { auth: false };
