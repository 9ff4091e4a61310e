/** Serves a built app: its files, and its page for every other address. */
import { existsSync, readFileSync, statSync } from 'node:fs';
import http from 'node:http';
import path from 'node:path';

/**
 * The first two arguments are node and the script itself. Without more, the folder is dist and the
 * port 8181.
 */
const [folder = 'dist', port = '8181'] = process.argv.slice(2);
const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
};

http
  .createServer((request, response) => {
    // Decoding comes before normalizing, so escaped slashes count as well: /a%2F..%2F..%2Fx
    // becomes /a/../../x and then /x, which is joined to the folder.
    const asked = path.join(
      folder,
      path.normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://app').pathname)),
    );
    // Existence is checked first because statSync throws on a missing path. A folder, such as the
    // one for /, gets index.html too.
    const file = existsSync(asked) && statSync(asked).isFile() ? asked : path.join(folder, 'index.html');
    response.writeHead(200, { 'content-type': TYPES[path.extname(file)] ?? 'application/octet-stream' });
    response.end(readFileSync(file));
  })
  .listen(Number(port));
