import { File } from 'expo-file-system';

/**
 * A local file as a part of a form. The device's fetch takes no `{ uri }` parts, only something with bytes; they are
 * read before the request starts, so that a file that is gone isn't taken for a lost connection.
 */
export async function filePart(uri: string, name: string, type: string): Promise<Blob> {
  const content = await new File(uri).bytes();
  const part: Partial<Blob> & { name: string } = { name, type, bytes: async () => content };
  // Of a blob, the device's fetch reads no more than these.
  return part as Blob;
}
