/** Whether one of the texts holds what is searched for, in whichever case. */
export const matches = (search: string, ...texts: string[]): boolean =>
  texts.some((one) => one.toLowerCase().includes(search.toLowerCase()));
