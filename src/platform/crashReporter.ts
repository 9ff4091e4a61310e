export const crashReporter = { enable: () => {}, record: (_error: Error) => {} };
