import { Text, type TextProps } from './Text';

interface CaptionProps extends Pick<TextProps, 'tone' | 'center' | 'grow' | 'numberOfLines' | 'role' | 'aria-live'> {
  text: string | false | undefined;
}

/** Small print, muted unless it has a tone. Without a text it takes no room. */
export const Caption = ({ text, ...look }: CaptionProps) =>
  !!text && (
    <Text variant="caption" muted {...look}>
      {text}
    </Text>
  );
