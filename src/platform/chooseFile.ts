/** A browser's own way to ask for files; none when the person thinks better of it. */
export const chooseFiles = (accept: string, how: { multiple?: boolean; capture?: string } = {}): Promise<File[]> =>
  new Promise((done) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, ...how });
    input.addEventListener('change', () => done([...(input.files ?? [])]));
    input.addEventListener('cancel', () => done([]));
    input.click();
  });

export const chooseFile = async (accept: string): Promise<File | undefined> => (await chooseFiles(accept))[0];
