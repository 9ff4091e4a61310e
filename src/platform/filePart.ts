import { File } from 'expo-file-system';

/** A local file as a part of a form. The device reads it as it sends, so that a large scan needs no room in memory. */
export async function filePart(uri: string, name: string, type: string): Promise<Blob> {
  // Halfway through the request, a file that is gone would be taken for a lost connection.
  if (!new File(uri).exists) throw new Error('That file is no longer on this device. Choose it again.');
  const part: Partial<Blob> & { uri: string; name: string } = { uri, name, type };
  // Of a part, the device's form reads no more than these (see `.env`).
  return part as Blob;
}
