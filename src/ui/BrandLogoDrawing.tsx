import { type ReactElement, useId } from 'react';
import Svg, { Circle, ClipPath, Defs, G, Path, RadialGradient, Rect, Stop } from 'react-native-svg';

import type { BrandVariant } from './BrandLogoMark';

/** An upright bar beside a ring, whose opening holds what each app is about. */
export function BrandLogoDrawing({ size, variant }: { size: number; variant: BrandVariant }) {
  const id = useId();
  const [tileId, markId, openingId] = [`${id}tile`, `${id}mark`, `${id}opening`];
  const { tile, bar, ring, motifs: Motifs } = COLOURWAYS[variant];
  return (
    <Svg width={size} height={size} viewBox="0 0 1024 1024">
      <Defs>
        <ClipPath id={markId}>
          <Rect {...BAR} />
          <Circle {...CENTRE} r={268} />
        </ClipPath>
        <ClipPath id={openingId}>
          <Circle {...CENTRE} r={OPENING} />
        </ClipPath>
        {tile && (
          <RadialGradient id={tileId} cx="50%" cy="38%" r="72%">
            <Stop offset="0%" stopColor={tile.from} />
            <Stop offset="55%" stopColor={tile.over} />
            <Stop offset="100%" stopColor={tile.to} />
          </RadialGradient>
        )}
      </Defs>
      {tile && (
        <>
          <Rect width={1024} height={1024} rx={228} fill={`url(#${tileId})`} />
          <Rect {...OUTLINE} stroke={tile.outline} strokeOpacity={tile.opacity} />
        </>
      )}
      <G clipPath={`url(#${markId})`} opacity={tile ? 1 : 0.95}>
        <Rect {...BAR} fill={bar} />
        <Circle {...CENTRE} r={(268 + OPENING) / 2} fill="none" stroke={ring} strokeWidth={268 - OPENING} />
        <Motifs opening={`url(#${openingId})`} />
      </G>
    </Svg>
  );
}

const OPENING = 158;
const CENTRE = { cx: 602, cy: 512 };
const BAR = { x: 154, y: 244, width: 112, height: 536, rx: 56 };
const OUTLINE = { x: 16, y: 16, width: 992, height: 992, rx: 214, fill: 'none', strokeWidth: 6 };
const LINE = { fill: 'none', strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

const HEARTBEAT =
  'M100 512 H470 Q490 512 498 492 L540 396 Q552 372 564 398 L630 622 Q642 650 654 624 L694 530 Q702 512 722 512 H920';

const Heartbeat = ({ opening }: { opening: string }) => (
  <>
    <Path {...LINE} d={HEARTBEAT} stroke="#FFFFFF" strokeWidth={52} />
    <G clipPath={opening}>
      <Path {...LINE} d={HEARTBEAT} stroke="#DC2626" strokeWidth={36} />
    </G>
  </>
);

const Care = () => (
  <>
    <Path
      {...LINE}
      d="M100 716 H486 Q500 716 508 704 L536 668 Q546 656 556 672 L604 748 Q614 762 624 748 L650 722 Q656 716 668 716 H920"
      stroke="#38BDF8"
      strokeWidth={36}
    />
    <Rect x={578} y={388} width={48} height={160} rx={14} fill="#FFFFFF" />
    <Rect x={522} y={444} width={160} height={48} rx={14} fill="#FFFFFF" />
    <Rect x={542} y={576} width={120} height={52} rx={26} fill="#38BDF8" />
  </>
);

const Counter = () => (
  <>
    <Rect x={562} y={388} width={80} height={108} rx={40} fill="#14B8A6" />
    <Rect x={562} y={528} width={80} height={108} rx={40} fill="#14B8A6" />
    <Path {...LINE} d="M100 512 H920" stroke="#FDE68A" strokeWidth={24} />
    <Path {...LINE} d="M100 330 H920" stroke="#F59E0B" strokeWidth={8} strokeDasharray="16 12" />
    <Path {...LINE} d="M100 694 H920" stroke="#F59E0B" strokeWidth={8} strokeDasharray="20 14" />
  </>
);

type Colourway = {
  tile?: { from: string; over: string; to: string; outline: string; opacity: number };
  bar: string;
  ring: string;
  motifs: (props: { opening: string }) => ReactElement;
};

const emerald: Colourway = {
  tile: { from: '#0B3B24', over: '#061E13', to: '#03100A', outline: '#34D399', opacity: 0.18 },
  bar: '#16A34A',
  ring: '#DC2626',
  motifs: Heartbeat,
};

const COLOURWAYS: Record<BrandVariant, Colourway> = {
  emerald,
  patient: emerald,
  pro: {
    tile: { from: '#132342', over: '#0B1426', to: '#060B16', outline: '#38BDF8', opacity: 0.16 },
    bar: '#0284C7',
    ring: '#1E40AF',
    motifs: Care,
  },
  counter: {
    tile: { from: '#2E1D09', over: '#1C1206', to: '#0A0602', outline: '#F59E0B', opacity: 0.2 },
    bar: '#D97706',
    ring: '#B45309',
    motifs: Counter,
  },
  'mono-white': { ...emerald, tile: undefined },
};
