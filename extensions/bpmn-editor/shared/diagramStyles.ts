// What every canvas needs, the kit's sheets first: ours change what they say.
import 'bpmn-js/dist/assets/diagram-js.css';
import 'bpmn-js/dist/assets/bpmn-js.css';
import '../../../components/styles/diagram.css';
