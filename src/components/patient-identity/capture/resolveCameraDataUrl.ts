import { readUriAsBase64 } from '@/platform/fileContent';
import { imageTypeOf } from '@/platform/photo';

/** A camera's picture as a data URL: from the content that came with it, else from its file. */
export async function resolveCameraDataUrl(
  base64: string | null | undefined,
  uri: string | null | undefined,
  mimeType?: string,
): Promise<string | undefined> {
  const content = base64?.trim() || (uri && (await readUriAsBase64(uri).catch(() => '')).trim());
  if (!content) return undefined;
  return content.startsWith('data:image/') ? content : `data:${imageTypeOf(mimeType)};base64,${content}`;
}
