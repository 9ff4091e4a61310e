/** A local file's content; fails when there is none to be had. */
export async function readUriAsBase64(uri: string): Promise<string> {
  const content = (await readFile(uri).catch(() => '')) || (await readProvided(uri));
  if (!content) throw new Error('Could not read the selected file on this device.');
  return content;
}

async function readFile(uri: string): Promise<string> {
  const { File } = await import('expo-file-system');
  return new File(uri).base64();
}

/** The older reader also opens what another app provides. */
async function readProvided(uri: string): Promise<string> {
  const { readAsStringAsync } = await import('expo-file-system/legacy');
  return readAsStringAsync(uri, { encoding: 'base64' });
}
