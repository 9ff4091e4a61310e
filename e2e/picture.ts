/** The smallest picture, for a file chooser. */
export const PICTURE = {
  name: 'report.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mOMiIj4DwAEmgIIbXoXHwAAAABJRU5ErkJggg==',
    'base64',
  ),
};
