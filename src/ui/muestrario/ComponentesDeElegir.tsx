/*
 * Puts the controls for choosing on one page, in two columns: options, selectors, sorting and a
 * period on the left, and rows of settings with switches on the right. Each live control gets its
 * value from a state in the component and hands the new one back through a setter, so a choice
 * goes up and returns as a prop on the next render. Nothing is saved, so unmounting the page loses
 * the choices.
 */
import { useState } from 'react';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { SelectorPeriodo } from '../compartido/periodo/SelectorPeriodo.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../componentes/controles/Ajustes.tsx';
import { Campo } from '../componentes/controles/Campo.tsx';
import { Interruptor } from '../componentes/controles/Interruptor.tsx';
import { Opciones } from '../componentes/controles/Opciones.tsx';
import { Pregunta } from '../componentes/controles/Pregunta.tsx';
import { Selector } from '../componentes/controles/Selector.tsx';
import { SelectorDeOrden } from '../componentes/controles/SelectorDeOrden.tsx';
import { SelectorEnCuadricula } from '../componentes/controles/SelectorEnCuadricula.tsx';

/**
 * Three selectors read this list. The starting category and the fixed value of the disabled
 * selector repeat names from it, so renaming an entry here means changing them there too.
 */
const CATEGORIAS = ['Bebidas', 'Abarrotes', 'Lácteos y huevo', 'Limpieza'];
/**
 * Each value is a string, even the one for having no supplier assigned, which keeps them all
 * distinct from the null that means nothing has been picked yet.
 */
const PROVEEDORES = [
  { value: '', label: 'Sin proveedor asignado' },
  { value: 'a', label: 'Abarrotes del Centro', nota: '15 días de crédito' },
  { value: 'b', label: 'La Lechera de Toluca', nota: 'De contado' },
];
/**
 * The label doubles as the id, so the chosen day is kept as text such as 'Mar'. Vie comes out
 * disabled, to have one option that is off among four that work. The five entries fill the five
 * columns asked of Opciones.
 */
const DIAS = ['Lun', 'Mar', 'Mié', 'Jue', 'Vie'].map((dia) => ({
  id: dia,
  label: dia,
  disabled: dia === 'Vie',
}));

export function ComponentesDeElegir() {
  // Shared by the Categoría field and the Categoría de fábrica setting, so a change in either one
  // shows in both.
  const [categoria, setCategoria] = useState('Abarrotes');
  // Starts as null so that the field opens with its error. The check is strictly against null, so
  // picking any entry of PROVEEDORES turns the error into false.
  const [proveedor, setProveedor] = useState<string | null>(null);
  const [motivo, setMotivo] = useState('');
  const [dia, setDia] = useState('Mar');
  // The union has to match the ids given to SelectorDeOrden below; a new criterion needs both.
  const [criterio, setCriterio] = useState<'nombre' | 'existencia' | 'margen'>('existencia');
  const [desc, setDesc] = useState(false);
  // The function form makes React work out today's range on the first render alone. A page left
  // open past midnight keeps the range it started with.
  const [rango, setRango] = useState(() => rangoDeHoy(new Date()));
  // Moves the switch and nothing else. The help text is fixed: $287.80 is 20 centavos from $288.00
  // and 30 from $287.50, hence $288.00.
  const [centavos, setCentavos] = useState(true);

  return (
    <div className="pz-columnas">
      <section className="card pz-panel">
        <h3>Elegir</h3>
        <Pregunta titulo="Día de visita" nota="opcional" hint="Te avisa cuando le toca venir.">
          <Opciones columnas={5} nombre="Día de visita" opciones={DIAS} elegida={dia} alElegir={setDia} />
        </Pregunta>
        <div className="pz-dos">
          <Campo label="Categoría">
            <Selector value={categoria} onChange={setCategoria} opciones={CATEGORIAS} />
          </Campo>
          <Campo label="Proveedor" error={proveedor === null && 'Elige a quién se le compra.'}>
            <Selector value={proveedor} onChange={setProveedor} opciones={PROVEEDORES} />
          </Campo>
          <Campo label="Apagado">
            <Selector value="Bebidas" onChange={() => {}} opciones={CATEGORIAS} disabled />
          </Campo>
          <Campo label="Motivo">
            <SelectorEnCuadricula
              value={motivo}
              onChange={setMotivo}
              opciones={['Se rompió', 'Caducó', 'Consumo propio', 'Se regaló', 'Robo', 'Error de captura']}
              titulo="¿Qué le pasó?"
              etiqueta="Motivo de la merma"
              abajo
            />
          </Campo>
        </div>
        <SelectorDeOrden
          criterios={[
            { id: 'nombre', label: 'Nombre', asc: 'De la A a la Z', desc: 'De la Z a la A' },
            { id: 'existencia', label: 'Existencia', asc: 'De menor stock a mayor' },
            { id: 'margen', label: 'Margen' },
          ]}
          criterio={criterio}
          setCriterio={setCriterio}
          desc={desc}
          setDesc={setDesc}
        />
        <div className="pz-fila">
          <SelectorPeriodo rango={rango} onChange={setRango} />
        </div>
      </section>
      <div className="pz-panel">
        <GrupoDeAjustes titulo="Redondeo" ayuda="Así no se batalla con las monedas chicas.">
          <FilaDeAjuste
            titulo="Redondear el total"
            sub="A la moneda de 50 centavos más cercana."
            ayuda="El cliente paga $288.00 en lugar de $287.80."
          >
            <Interruptor on={centavos} onChange={setCentavos} etiqueta="Redondear el total" />
          </FilaDeAjuste>
          <FilaDeAjuste
            titulo="Categoría de fábrica"
            aviso="Los productos que ya tienes no cambian de categoría."
            apilado
          >
            <Selector
              etiqueta="Categoría de fábrica"
              value={categoria}
              onChange={setCategoria}
              opciones={CATEGORIAS}
            />
          </FilaDeAjuste>
        </GrupoDeAjustes>
        <GrupoDeAjustes titulo="Avisos por correo" plegable resumen="3 encendidos">
          <FilaDeAjuste titulo="Al cerrar la caja" sub="Con el corte completo.">
            <Interruptor on onChange={() => {}} etiqueta="Avisar al cerrar la caja" />
          </FilaDeAjuste>
        </GrupoDeAjustes>
      </div>
    </div>
  );
}
