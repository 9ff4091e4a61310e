/** One run of text; without `bold` or `href` it is plain. */
export interface LessonSpan {
  text: string;
  bold?: true;
  href?: string;
}

export type LessonBlock =
  | { kind: 'paragraph'; spans: LessonSpan[] }
  | { kind: 'heading'; level: 1 | 2 | 3; spans: LessonSpan[] }
  | { kind: 'list'; ordered: boolean; items: LessonSpan[][] }
  | { kind: 'quote'; spans: LessonSpan[] }
  | { kind: 'table'; header: string[]; rows: string[][] };

const SAFE_HTTPS = /^https:\/\/[a-z\d.-]+(:\d+)?([/?#][^\s<>"'`]*)?$/i;

/** The address when it is a plain https one: no user name, no markup, nothing to break out of a link. */
export function safeHttpsUrl(value: unknown): string | null {
  const address = typeof value === 'string' ? value.trim() : '';
  return SAFE_HTTPS.test(address) ? address : null;
}

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/** Lessons are Markdown with leftovers of HTML; what can't be shown as text goes, the words stay. */
const withoutHtml = (source: string): string =>
  source
    .replace(/\r\n?/g, '\n')
    .replace(/<(https?:\/\/[^\s>]+)>/gi, '[$1]($1)')
    .replace(/<!--[\s\S]*?-->/g, '')
    .replace(/<(script|style|iframe)\b[\s\S]*?<\/\1\s*>/gi, '')
    .replace(/<\/?[a-z][^>]*>/gi, '')
    .replace(/!\[[^\]]*\]\([^)]*\)/g, '')
    // Last and in one pass, so that an encoded tag is shown as the text it is.
    .replace(/&(amp|lt|gt|quot|#39|nbsp);/g, (entity, name: string) => ENTITIES[name] ?? entity);

/** A lesson as blocks to draw. */
export function parseLessonMarkdown(source: string | null | undefined): LessonBlock[] {
  const blocks: LessonBlock[] = [];
  let paragraph: string[] = [];
  let table: string[] = [];
  let list: { kind: 'list'; ordered: boolean; items: LessonSpan[][] } | undefined;
  let isCode = false;

  /** Ends what is open; at most one of the three is. */
  const flush = () => {
    if (paragraph.length) blocks.push({ kind: 'paragraph', spans: parseInline(paragraph.join(' ')) });
    blocks.push(...tableOf(table), ...(list ? [list] : []));
    [paragraph, table, list] = [[], [], undefined];
  };

  /** The first that fits reads the line. */
  const forms: [form: RegExp, read: (groups: string[]) => void][] = [
    [/^(?:-{3,}|\*{3,}|_{3,})?\s*$/, flush],
    [
      /^(#{1,6})(?:\s+(.*))?$/,
      ([marks = '', title = '']) => {
        flush();
        const level = marks.length === 1 ? 1 : marks.length === 2 ? 2 : 3;
        blocks.push({ kind: 'heading', level, spans: parseInline(title.replace(/\s*#*\s*$/, '')) });
      },
    ],
    [
      /^(\|.*)$/,
      ([row = '']) => {
        if (!table.length) flush();
        table.push(row.trim());
      },
    ],
    [
      /^([-*+](?=\s|$)|\d+[.)](?=\s))\s*(.*)$/,
      ([marker = '', item = '']) => {
        const ordered = /\d/.test(marker);
        if (list?.ordered !== ordered) flush();
        list ??= { kind: 'list', ordered, items: [] };
        list.items.push(parseInline(item));
      },
    ],
    [
      /^> ?(.*)$/,
      ([words = '']) => {
        flush();
        blocks.push({ kind: 'quote', spans: parseInline(words) });
      },
    ],
    [
      /^(.*)$/,
      ([words = '']) => {
        if (table.length) flush();
        if (list) list.items.at(-1)?.push(...parseInline(` ${words.trim()}`));
        else paragraph.push(words.trim());
      },
    ],
  ];

  for (const line of withoutHtml(source ?? '').split('\n')) {
    const words = line.trimStart();
    if (words.startsWith('```')) {
      flush();
      isCode = !isCode;
    } else if (isCode) {
      if (words) blocks.push({ kind: 'paragraph', spans: [{ text: words.trim() }] });
    } else {
      const [form, read] = forms.find(([each]) => each.test(words)) ?? [];
      read?.(form?.exec(words)?.slice(1) ?? []);
    }
  }
  flush();
  return blocks.filter((block) => !('spans' in block) || block.spans.some((span) => span.text.trim()));
}

function tableOf(lines: string[]): LessonBlock[] {
  const [header, ...rows] = lines
    .filter((line) => !/^\|?\s*:?-{3,}/.test(line))
    .map((line) =>
      line
        .replace(/^\||\|$/g, '')
        .split('|')
        .map((cell) => plainText(cell.trim())),
    );
  return header ? [{ kind: 'table', header, rows }] : [];
}

const INLINE = /\[([^\]]+)\]\(([^)\s]+)(?:\s+"[^"]*")?\)|\*\*([^*]+)\*\*|__([^_]+)__/g;

/** A line's links, bold runs and the plain text between them. A link to anywhere but https is only its words. */
export function parseInline(source: string): LessonSpan[] {
  const spans: LessonSpan[] = [];
  const add = (words: string, style: Omit<LessonSpan, 'text'> = {}) => {
    const text = plainText(words);
    const last = spans.at(-1);
    if (!text) return;
    if (last && [last, style].every((span) => !span.bold && !span.href)) last.text += text;
    else spans.push({ text, ...style });
  };
  let end = 0;
  for (const match of source.matchAll(INLINE)) {
    const [form, label, address, ...bold] = match;
    add(source.slice(end, match.index));
    end = match.index + form.length;
    const href = safeHttpsUrl(address);
    if (label) add(label, href ? { href } : {});
    else add(bold.join(''), { bold: true });
  }
  add(source.slice(end));
  return spans;
}

/** Text without the marks that have no style of their own here. */
const plainText = (text: string): string =>
  text
    .replace(/\*\*|__/g, '')
    .replace(/`([^`]+)`/g, '$1')
    .replace(/(^|[\s(])[*_]([^*_\n]+)[*_](?=[\s).,;:!?]|$)/g, '$1$2');
