type Fields = Record<string, unknown>;

/** A request's fields, from JSON or from a multipart form. */
export function readBody(type = '', body = ''): Fields {
  if (body && type.startsWith('application/json')) return JSON.parse(body);
  const [, boundary] = /^multipart\/form-data;.*boundary=(.+)/.exec(type) ?? [];
  if (!boundary) return {};
  const parts = body.split(`--${boundary}`).flatMap((part): [string, unknown][] => {
    const [, head = '', content = ''] = /^\r\n(.*?)\r\n\r\n(.*)\r\n$/s.exec(part) ?? [];
    const [, name] = /\bname="(.*?)"/.exec(head) ?? [];
    const [, file] = /filename="(.*?)"/.exec(head) ?? [];
    return name ? [[name, file ? { name: file, type: /content-type: (.*)/i.exec(head)?.[1] } : content]] : [];
  });
  return fieldsOf(parts);
}

/** The same of a form that never travelled. */
export const readForm = (form: FormData): Fields =>
  fieldsOf(
    [...(form as unknown as Iterable<[string, string | File]>)].map(([name, part]) => [
      name,
      typeof part === 'string' ? part : { name: part.name, type: part.type },
    ]),
  );

/** Of a file only name and type are kept. A name that comes more than once holds a list. */
function fieldsOf(parts: [string, unknown][]): Fields {
  const fields: Fields = {};
  for (const [name, value] of parts) fields[name] = name in fields ? [fields[name], value].flat() : value;
  return fields;
}
