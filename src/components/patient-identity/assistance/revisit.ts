export const DEFAULT_REASON = '2-Week Follow-up / Revisit';
