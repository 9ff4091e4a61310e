/** Held until they are answered: WebKit drops an input that only its own listeners know, and with it what was picked. */
const asking = new Set<HTMLInputElement>();

/** A browser's own way to ask for files; none when the person thinks better of it. */
export const chooseFiles = (accept: string, how: { multiple?: boolean; capture?: string } = {}): Promise<File[]> =>
  new Promise((done) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, ...how });
    const answer = () => {
      asking.delete(input);
      done([...(input.files ?? [])]);
    };
    asking.add(input);
    input.addEventListener('change', answer);
    input.addEventListener('cancel', answer);
    input.click();
  });

export const chooseFile = async (accept: string): Promise<File | undefined> => (await chooseFiles(accept))[0];
