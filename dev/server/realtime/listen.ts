import http from 'node:http';

import { WebSocketServer } from 'ws';

import { Tree } from './Tree';
import { connect, signInAnswer } from './wire';

/** Puts the realtime database and its sign-in on a port, so that a call gets as far as waiting for the patient. */
export const listenForCalls = (port: number): Promise<http.Server> =>
  new Promise((done, fail) => {
    const tree = new Tree();
    const server = http.createServer((request, response) => {
      const { headers, body } = signInAnswer();
      request.resume();
      response.writeHead(200, headers).end(body);
    });
    server.on('error', fail).listen(port, () => {
      new WebSocketServer({ server }).on('connection', (socket, { headers }) => {
        const { receive, close } = connect(tree, headers.host ?? '', (text) => socket.send(text));
        socket.on('close', close).on('error', close);
        socket.on('message', (text) => {
          try {
            receive(String(text));
          } catch {
            socket.close();
          }
        });
      });
      done(server);
    });
  });
