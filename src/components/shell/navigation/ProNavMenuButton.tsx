import { Text } from '@/ui/Text';

import { HeaderIcon } from '../header/HeaderIcon';
import { openProNavDrawer } from './drawerStore';

export const ProNavMenuButton = () => (
  <HeaderIcon label="Open navigation menu" hint="Shows all tools and pages for your role" onPress={openProNavDrawer}>
    <Text aria-hidden allowFontScaling={false} style={{ fontSize: 20 }}>
      ☰
    </Text>
  </HeaderIcon>
);
