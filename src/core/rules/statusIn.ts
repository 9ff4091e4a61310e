/** A test for records whose status is one of these, exactly as written. */
export const statusIn =
  (...statuses: string[]) =>
  ({ status = '' }: { status?: string }): boolean =>
    statuses.includes(status);
