import { useCallback, useState } from 'react';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { tutorialCorriendo } from '../../../state/tutorial/ejemplos.ts';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { Boton, Tecla } from '../../componentes/controles/Boton.tsx';
import { IconPlus } from '../../componentes/iconos/iconos.ts';
import { BuscadorDeLista, OrdenDeLista } from '../../componentes/listas/BarraDeLista.tsx';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { CifrasDeLaLibreta } from './CifrasDeLaLibreta.tsx';
import { ListaDeClientes } from './ListaDeClientes.tsx';
import { useLibreta } from './useLibreta.ts';
import {
  NINGUNA_VENTANA,
  type PonerVentana,
  TAREA_DE_VENTANA,
  type VentanasAbiertas,
  VentanasDeLaLibreta,
} from './VentanasDeLaLibreta.tsx';
import './LibretaDeFiado.css';

/** A quién se le fía, cuánto debe y a quién hay que cobrarle primero. */
export function LibretaDeFiado() {
  const libreta = useLibreta();
  const { todos, lista, clientes, objetivo, proponer } = libreta;
  const [ventanas, setVentanas] = useState<VentanasAbiertas>(NINGUNA_VENTANA);
  const [buscado, setBuscado] = useState<string | null>(null);
  const { dejaPasar } = useTareas();
  const poner: PonerVentana = useCallback(
    (cambio) => {
      const pedidas = TAREA_DE_VENTANA.filter(([ventana]) => cambio[ventana]);
      // El recorrido enseña todas, y no guarda nada.
      if (tutorialCorriendo() || pedidas.every(([, tarea]) => dejaPasar(tarea)))
        setVentanas((antes) => ({ ...antes, ...cambio }));
    },
    [dejaPasar],
  );
  const { buscar, buscando, texto } = lista;
  // Se buscó y no estaba: lo que sigue es darlo de alta. Con números se buscaba un teléfono.
  const nombreNuevo = clientes.length > 0 || /\d/.test(texto) ? '' : texto.trim();
  const verNombrado = useCallback(
    (cliente: Cliente) => {
      // La lista es de quienes deben: a quien apenas llega solo se le ve buscándolo.
      if (buscando || cliente.deuda <= 0) buscar(nombreCliente(cliente));
    },
    [buscar, buscando],
  );
  const hayVentana = Object.values(ventanas).some((de) => de !== null);

  useAterrizar('fiado', ({ clienteId }) => {
    if (!clienteId || !todos.some(({ id }) => id === clienteId)) return true;
    lista.buscar('');
    setBuscado(clienteId);
    // Quien no debe no tiene ficha en la lista: se llega a su cuenta.
    if (!lista.filas.some(({ id }) => id === clienteId)) poner({ abono: null, cuenta: clienteId });
    return `cliente:${clienteId}`;
  });

  return (
    <>
      <CifrasDeLaLibreta libreta={libreta} />
      <div className="fiado-buscar">
        <BuscadorDeLista
          lista={lista}
          buscar="Buscar cliente por nombre o teléfono"
          placeholder="Busca a cualquier cliente por nombre o teléfono…"
          alEscribir={!hayVentana}
          alDarEnter={() => (objetivo ? poner({ abono: objetivo.id }) : proponer())}
          sufijo={
            objetivo && (
              <span className="fiado-enter">
                <Tecla>Enter</Tecla> abona a {nombreCliente(objetivo)}
              </span>
            )
          }
        />
        <Boton
          // Con alguien encontrado, lo que sigue es su abono.
          tipo={objetivo ? 'sereno' : 'principal'}
          icono={IconPlus}
          data-guia="fiado-nuevo"
          onClick={() => poner({ datos: { clienteId: null, nombreNuevo } })}
        >
          {TAREAS.cliente.nombre}
        </Boton>
        <BotonAyuda seccion="fiado" />
      </div>
      <div className="fiado-linea">
        {clientes.length > 0 && (
          <h3 data-guia="fiado-lista">
            {lista.buscando ? 'Clientes' : 'Cuentas por cobrar'}
            <small>{lista.buscando ? clientes.length : `${clientes.length} de ${lista.total}`}</small>
          </h3>
        )}
        <OrdenDeLista lista={lista} />
      </div>
      <ListaDeClientes libreta={libreta} buscado={buscado} poner={poner} />
      <VentanasDeLaLibreta ventanas={ventanas} poner={poner} alNombrar={verNombrado} />
    </>
  );
}
