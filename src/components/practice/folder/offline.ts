/** What is done in a folder is never queued: the doctor must know that it has not happened. */
export const OFFLINE = 'You are offline. Reconnect to do this — nothing has been saved.';
