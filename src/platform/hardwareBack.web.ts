import type * as native from './hardwareBack';

/** A browser's back button belongs to its history. */
export const onHardwareBack: typeof native.onHardwareBack = () => () => {};
