/*
 * Lays out the components that display figures: four summary tiles, two empty states, the result
 * of a cash count, an amount owed and a level bar. It takes no props and keeps no state, so it
 * gives the same markup on each render. The pieces share no data with one another. Text and
 * numbers go down as props and children, and nothing comes back up, since the one button has no
 * handler.
 */
import { Boton } from '../componentes/controles/Boton.tsx';
import { Ficha } from '../componentes/controles/Ficha.tsx';
import { CifrasDeCuenta } from '../componentes/datos/CifrasDeCuenta.tsx';
import { Barra, DatoDeResumen, Kpi } from '../componentes/datos/Datos.tsx';
import { Vacio } from '../componentes/datos/Vacio.tsx';
import { IconAlert, IconBook, IconBox, IconDrop, IconTag } from '../componentes/iconos/iconos.ts';

/**
 * The amounts are finished strings, so nothing here adds or formats them, and related ones have to
 * be kept in step by hand. In the cash count, $2,634.50 expected less $2,619.50 counted gives the
 * $15.00 of Faltante; change one and the other two stay as they are. Barra is the exception, since
 * it takes a number, 0.62.
 */
export const ComponentesDeDatos = () => (
  <>
    <div className="cuatro-datos">
      <DatoDeResumen icono={<IconBox size={18} />} titulo="Valor del inventario" valor="$48,215.30">
        Lo que te costó lo que hay
      </DatoDeResumen>
      <DatoDeResumen icono={<IconTag size={18} />} titulo="A la venta" valor="$66,940.00" tinta={3}>
        Lo que vale a precio al público
      </DatoDeResumen>
      <DatoDeResumen icono={<IconAlert size={18} />} titulo="Con stock bajo" valor="12" tono="warn" tinta={2}>
        3 agotados
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconDrop size={18} />}
        titulo="Pérdidas por merma"
        valor="$386.50"
        tono="neg"
        tinta={4}
      >
        9 registros
      </DatoDeResumen>
    </div>
    <div className="pz-columnas">
      <section className="card pz-panel">
        <Vacio title="Tu venta está vacía">
          Pasa un producto con el lector o tócalo a la izquierda para agregarlo al ticket.
        </Vacio>
      </section>
      <section className="card pz-panel">
        <Vacio
          icon={<IconBook size={40} />}
          title="Tu libreta está en blanco"
          accion={<Boton tipo="principal">Agregar cliente</Boton>}
        >
          Anota a quién le fías y cuánto te debe.
        </Vacio>
      </section>
    </div>
    <CifrasDeCuenta
      cifras={[
        { nombre: 'Debería haber', valor: '$2,634.50' },
        { nombre: 'Contaste', valor: '$2,619.50' },
        {
          nombre: 'Faltante',
          valor: '$15.00',
          tono: 'neg',
          nota: 'Hay menos dinero del que debería. Revísalo hoy mismo.',
        },
      ]}
    />
    <div className="pz-columnas">
      <Kpi
        label="Por cobrar"
        icon={<IconBook size={18} />}
        value="$879.50"
        foot="5 clientes con saldo"
        tone="warn"
      />
      <section className="card pz-panel">
        <Barra nivel={0.62} />
        <div className="pz-fila">
          <Ficha tono="ok">Al corriente</Ficha>
        </div>
      </section>
    </div>
  </>
);
