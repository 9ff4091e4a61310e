import { useWindowDimensions, View } from 'react-native';

import { atLeast } from '../atLeast';
import { Button, type ButtonProps } from '../Button';
import { longestWord } from '../fitLine';
import { Row } from '../Row';

interface SheetButtonsProps {
  main: ButtonProps & { label: string };
  cancel: ButtonProps & { label: string };
}

/** A sheet's `footer`: what it is there for, and beside it the way out. */
export function SheetButtons({ main, cancel }: SheetButtonsProps) {
  const { fontScale } = useWindowDimensions();
  return (
    <Row wrap center>
      <View style={atLeast(twoLinesOf(main.label) * fontScale)}>
        <Button {...main} />
      </View>
      <Button {...cancel} variant="ghost" fullWidth={false} />
    </Row>
  );
}

/** About how wide a button is that says it in two lines at most. */
const twoLinesOf = (label: string) => 38 + 9.5 * Math.max(longestWord(label).length, label.length / 2 + 2);
