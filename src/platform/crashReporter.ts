/** Where crashes are reported to: the project address of a Sentry server. A build without one reports none. */
const dsn = process.env.EXPO_PUBLIC_CRASH_REPORT_DSN;

let reporter: Promise<typeof import('@sentry/react-native')> | undefined;

/** Loaded with its first use, so that the start of the app doesn't wait for it. */
const load = () => (reporter ??= start());

async function start() {
  const sentry = await import('@sentry/react-native');
  sentry.init({
    dsn,
    // What people did and asked before a crash names patients: only the failure itself goes out.
    sendDefaultPii: false,
    beforeBreadcrumb: () => null,
    enableAutoSessionTracking: false,
  });
  return sentry;
}

/** Neither call waits for anything, nor fails. */
export const crashReporter = {
  enable: (): void => {
    if (dsn) load().catch(() => {});
  },
  record: (failure: Error): void => {
    if (dsn)
      load().then(
        (sentry) => sentry.captureException(failure),
        () => {},
      );
  },
};
