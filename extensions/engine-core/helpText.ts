/** What the panes of HTTP service tasks open with their help icons. */
export const httpServiceTaskHelpText = `---
title: HTTP Service Task
---

# HTTP Service Task

An HTTP service task sends a request to a web address. The process goes on when the answer has come; the answer is the task's result.

- **Url**: the address to which the request goes.
- **Method**: \`GET\`, \`POST\`, \`PUT\` or \`DELETE\`.
- **Body**: what is sent along. Only \`POST\` and \`PUT\` have one.
- **Authorization**: the header with which the service recognises the caller.
- **Content Type**: the form of the body, for example \`application/json\`.

All of them but the method may contain [runtime expressions](help://bpmn/runtime_expressions).
`;
