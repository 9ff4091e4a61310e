/** For people without a session: they stand before a form, and a request in a dead spot has no end of its own. */
export const signedOut = { auth: false, limit: 30_000 };
