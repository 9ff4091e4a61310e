import http from 'node:http';

import type { StandIn } from './standIn';

/** Puts the stand-in on a port of this machine. */
export const listen = (standIn: StandIn, port: number): Promise<http.Server> =>
  new Promise((done, fail) => {
    const server = http.createServer(async (request, response) => {
      const chunks: Buffer[] = [];
      for await (const chunk of request) chunks.push(chunk);
      const answer = await standIn.respond({
        method: request.method ?? 'GET',
        url: request.url ?? '/',
        headers: request.headers as Record<string, string>,
        body: Buffer.concat(chunks).toString(),
      });
      if (!answer) return void request.destroy();
      response.writeHead(answer.status, answer.headers).end(answer.body);
    });
    server.on('error', fail).listen(port, () => done(server));
  });
