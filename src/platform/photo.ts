export interface Photo {
  /** A local file that stays readable for as long as the app runs. */
  uri: string;
  name?: string;
  /** Always an image's media type. */
  type: string;
  /** Its content, bare; only when it was asked for and could be read. */
  base64?: string;
}

export interface PhotoOptions {
  /** From 0 to 1. */
  quality?: number;
  /** For a photo that travels inside a request: it is also made no longer than `longest` points on either side. */
  base64?: boolean;
  longest?: number;
}

export const dataUrlOf = ({ type, base64 }: Photo): string | undefined =>
  base64 ? `data:${type};base64,${base64}` : undefined;

export const imageTypeOf = (declared?: string | null): string =>
  declared?.startsWith('image/') ? declared : 'image/jpeg';

/** A browser gives a data URL where a device gives the content alone. */
export const bareBase64 = (content?: string | null): string | undefined =>
  content?.trim().replace(/^data:[^,]*,/, '') || undefined;
