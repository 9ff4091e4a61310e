/** A browser's own way to ask for a file; nothing when the person thinks better of it. */
export const chooseFile = (accept: string): Promise<File | undefined> =>
  new Promise((done) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept });
    input.addEventListener('change', () => done(input.files?.[0]));
    input.addEventListener('cancel', () => done(undefined));
    input.click();
  });
