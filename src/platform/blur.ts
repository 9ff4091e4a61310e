/** Whether a translucent layer blurs what lies behind it. A phone would have to picture the whole screen for that. */
export const blursBehind: boolean = false;
