export const netStatus = { report(_reachable: boolean) {} };
