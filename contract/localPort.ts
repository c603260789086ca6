/** A request of another program of this computer. */
export interface PortRequest {
  id: number;
  method: string;
  /** As it stands in the request: usually a path. */
  target: string;
  headers: Record<string, string>;
  body: string;
}

/** Offered by the host as "localPort": one HTTP port at which a window answers. It closes with the page. */
export interface HostLocalPort {
  /**
   * On the loopback interface only, which all users of the computer reach: without this `Authorization` nobody gets an answer. Fails with the
   * code EADDRINUSE when the port is taken.
   */
  listen(port: number, authorization: string): Promise<void>;
  /** Also hangs up on everybody who still waits. */
  close(): Promise<void>;
  /** An answer comes in pieces: its head, any number of texts, and its end. */
  startAnswer(id: number, status: number, headers: Record<string, string>): void;
  writeAnswer(id: number, text: string): void;
  endAnswer(id: number): void;
}

/** Offered by the page as "portRequests". */
export interface PortRequests {
  answer(request: PortRequest): void;
  /** Nobody waits for the answer any more. */
  abandon(id: number): void;
}
