/** Whether the app may run more than once over one store, as in a browser's tabs. */
export const hasTabs: boolean = false;

/** Does a job of one name in one tab at a time. */
export const inOneTab = <Result>(_name: string, job: () => Promise<Result>): Promise<Result> => job();
